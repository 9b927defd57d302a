/*
 * Checks that coding sessions found on disk are listed, read aloud, summed up and continued.
 * SetUp() writes two session files below the home folder; the tests then ask by voice or through
 * SessionActions and compare what is shown or heard. loadSessions() fills the list first, and a
 * session that is opened loads in the background, so isRead() comes before it is continued. Braces
 * in a request, such as {result More.}, tell the fake agent how to behave.
 */
#include "assistant/tests/coding_jobs_fixture.h"
#include "model/jobs/session_actions.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"

using namespace vebo;

namespace {

/// Vebo, and the session files of both agents.
struct PastSessionsTest : CodingJobsTest {
    // Each session's folder lies below this one, and its last part, such as "orto", is the name by
    // which a request finds the project.
    const QString workspace = QDir::homePath() + "/Desktop/workspace/";
    int written = 0;

    void SetUp() override {
        CodingJobsTest::SetUp();
        write("one", "orto", {"Fix the tests", "They pass."});
        write("two", "shop", {"Add a basket", "There is one now."});
    }
    // The files would outlive the test, and the next one would then list more than the two
    // sessions it expects.
    void TearDown() override { QDir(QDir::homePath() + "/.claude").removeRecursively(); }

    /// A session of `claude` in which user and agent take turns.
    void write(const QString &id, const QString &folder, const QStringList &texts) {
        QByteArray lines;
        // Even turns are the user's and odd ones the agent's: texts[0] is a question, texts[1] its
        // answer. Each turn becomes one line of JSON.
        for (qsizetype turn = 0; turn < texts.size(); ++turn) {
            const QString role = turn % 2 ? "assistant" : "user";
            const QJsonObject text{{"type", "text"}, {"text", texts[turn]}};
            const QJsonObject message{{"role", role}, {"content", QJsonArray{text}}};
            const QJsonObject line{
                {"type", role}, {"cwd", workspace + folder}, {"message", message}};
            lines += QJsonDocument(line).toJson(QJsonDocument::Compact) + '\n';
        }
        QDir().mkpath(QDir::homePath() + "/.claude/projects/-p");
        QFile file(QDir::homePath() + "/.claude/projects/-p/" + id + ".jsonl");
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(lines);
        // Has to come before the time is set, since a later write would set it to the present
        // again.
        file.flush();
        // The list runs from the newest to the oldest by this time. `written` grows with each
        // file: "one" is 8999 s old and "two" 8998 s, so "two" comes first.
        file.setFileTime(clock.now().addSecs(++written - 9000), QFile::FileModificationTime);
    }

    SessionActions &actions() { return *model.actions<SessionActions>(); }
    QStringList listed() {
        QStringList ids;
        for (const Project &project : model.jobs().projects())
            for (const SessionSummary &session : project.sessions)
                ids += session.id;
        return ids;
    }
    void loadSessions() {
        actions().openHistory({});
        ASSERT_TRUE(waitUntil([&] { return listed() == QStringList({"two", "one"}); }));
        // Closed again, so that a page seen later was opened by the test's own request.
        model.notch().collapse();
        clock.advance(1s);
    }
    // Call it only when a conversation has been opened, as the lambda dereferences it at once.
    bool isRead() {
        return waitUntil([&] { return !model.jobs().conversation()->loading; });
    }
};

} // namespace

TEST_F(PastSessionsTest, AreListedWhenTheHistoryIsOpened) {
    say("show the history");
    EXPECT_EQ(model.notch().page(), NotchPage::history);
    EXPECT_TRUE(waitUntil([&] { return listed() == QStringList({"two", "one"}); }));
    say("show the history of orto");
    EXPECT_EQ(model.jobs().historyProject(), workspace + "orto");
    EXPECT_EQ(said("show the history of the project moon"), "Can't find “moon”");
    // A project that isn't found leaves the page with the one shown before.
    EXPECT_EQ(model.jobs().historyProject(), workspace + "orto");
}

TEST_F(PastSessionsTest, TheLastAnswerIsReadAloud) {
    loadSessions();
    say("read the last answer");
    EXPECT_TRUE(hears("Claude Code said: There is one now."));
    EXPECT_EQ(model.notch().page(), NotchPage::conversation);
    EXPECT_EQ(model.jobs().conversation()->title, "Add a basket");
    EXPECT_EQ(model.jobs().conversation()->entries.size(), 2);
    EXPECT_EQ(model.jobs().historyProject(), workspace + "shop");

    write("three", "orto", {"Explain it", QString("word ").repeated(200)});
    actions().openHistory({});
    ASSERT_TRUE(waitUntil([&] { return listed().size() == 3; }));
    say("read the last answer of orto");
    // The answer has 200 words. The voice reads 140 of them and refers to the screen for the rest.
    EXPECT_TRUE(
        hears("Claude Code said: " + QString("word ").repeated(140) + "… The rest is on screen."));

    say("claude code in shop go {result Fresh.}");
    EXPECT_TRUE(hears("Claude Code is done in shop: Fresh."));
    // The job that has just ended is newer than the files, so its answer is now the last one.
    say("read the last answer");
    EXPECT_TRUE(hears("Claude Code said: Fresh."));
}

TEST_F(PastSessionsTest, AProjectsStateIsTold) {
    loadSessions();
    say("how is orto going?");
    // The file is 8999 s old, just under two and a half hours, and this is told as 2 hours.
    EXPECT_TRUE(hears("Nothing is running in orto. The last session, with Claude Code, was 2 hours "
                      "ago: Fix the tests."));
    EXPECT_EQ(model.jobs().historyProject(), workspace + "orto");
    say("claude code in orto go {wait 60}");
    // Without this wait the question could come before the job counts as running, and the answer
    // would be the one above.
    ASSERT_TRUE(waitUntil([&] { return state(1) == JobState::running; }));
    say("how is orto going?");
    EXPECT_TRUE(hears("In orto: Claude Code is working. The last session, with Claude Code, was 2 "
                      "hours ago: Fix the tests."));
}

TEST_F(PastSessionsTest, AreContinuedByTypingAndByVoice) {
    loadSessions();
    say("open the last session of orto");
    ASSERT_TRUE(isRead());
    actions().continueConversation("go on {result More.}");
    EXPECT_TRUE(hears("Continuing the session in orto."));
    EXPECT_TRUE(hears("Claude Code is done in orto: More."));
    // The run carries the id from the session file: the old session goes on and no new one is
    // begun.
    EXPECT_EQ(model.jobs().run()->sessionID(), "one");

    say("open the last session of shop");
    ASSERT_TRUE(isRead());
    actions().continueConversationByVoice();
    // The next utterance is taken as the prompt for the agent, so the test speaks only once it has
    // been asked.
    ASSERT_TRUE(begins("Tell me what it should do."));
    speak("run the tests {result They pass.}");
    EXPECT_TRUE(hears("Claude Code is done in shop: They pass."));
    EXPECT_EQ(model.jobs().run()->sessionID(), "two");
}

TEST_F(PastSessionsTest, TheLatestIsWhatContinueMeansBeforeAnyJob) {
    loadSessions();
    // The request leaves no room for orders in braces, so the fake agent finds its answer in a
    // file in the project's folder.
    shop.write(".fake-claude", "result Further.");
    say("continue the last session");
    EXPECT_TRUE(hears("Claude Code is done in shop: Further."));
    EXPECT_EQ(model.jobs().run()->sessionID(), "two");
}

TEST_F(PastSessionsTest, ALateAnswerIsAnOrdinaryRequest) {
    loadSessions();
    say("open the last session");
    ASSERT_TRUE(isRead());
    actions().continueConversationByVoice();
    ASSERT_TRUE(begins("Tell me what it should do."));
    // The question has lapsed after 61 s: what is said now is no prompt any more, and no job may
    // start from it.
    clock.advance(61s);
    say("what time is it");
    EXPECT_EQ(model.jobs().runningCount(), 0);
}

TEST_F(PastSessionsTest, OpenInATerminal) {
    loadSessions();
    say("open the last session of orto");
    actions().openConversationInTerminal();
    // The terminal opens in the project's own folder and resumes the session by its id.
    EXPECT_EQ(desktop->takeNotes().last(), "terminal " + workspace + "orto claude --resume one");
    EXPECT_FALSE(model.notch().isExpanded()) << "it would cover the window";
    // From here on the desktop fails, and the same action has to end in an error toast.
    desktop->fault = Error::Code::notFound;
    actions().openConversationInTerminal();
    EXPECT_TRUE(model.notch().toast()->isError);
}
