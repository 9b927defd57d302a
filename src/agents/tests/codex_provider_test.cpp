/*
 * Plays scripts through the Codex provider and compares the events it reports. The runs go through
 * the app server until breakAppServer() takes it away; from then on they must get by with exec,
 * which differs in its notes, thread IDs and token counts. Settings, options and events outlast a
 * single run, so the order of the steps within a test matters.
 */
#include <QDir>

#include "agents/tests/provider_fixture.h"
#include "model/jobs/risk_classifier.h"
#include "model/settings.h"

using namespace vebo;
using enum PermissionReply::Kind;

namespace {

struct CodexProviderTest : ProviderTest<AITarget::codex> {
    CodexProviderTest()
        : ProviderTest("codex") {}

    // Holds for every later start in the same test, as it replaces the installed program.
    static void breakAppServer() { UserPrograms::installAgent("codex", "FAKE_CODEX_NO_SERVER=1"); }
};

// Worded so that the run takes it for a refused model. Sent with "fail" it comes at each attempt,
// unlike "refuse", after which the script goes on.
const QString refusal = "The 'x' model is not supported when using Codex with a ChatGPT account.";

} // namespace

TEST_F(CodexProviderTest, ReportsWhatTheAppServerDoes) {
    // The usage of one turn is added up, 200+500 and 20+1, and reported once. The same note twice
    // in a row is shown once, and what the subagent does stays out.
    const std::pair<const char *, QStringList> cases[] = {
        {"noise; run echo 'a b'; usage 200 20; usage 500 1; text Done.",
         {"started S", "Shell echo 'a b'", "…", "text Done.", "used 700+21", "finished - S"}},
        {"subagent; run ls", {"started S", "Shell ls", "finished - S"}},
        {"retry No network; retry No network", {"started S", "note No network", "finished - S"}},
        {"usage 1 2; fail Too much", {"started S", "used 1+2", "failed Too much"}},
        {"interrupt", {"started S", "failed The work was interrupted"}},
        {"exit 1", {"started S", "failed Codex exited (1)"}},
    };
    for (const auto &[script, expected] : cases)
        EXPECT_EQ(eventsOf(script), expected) << script;

    options.fullAuto = true;
    Settings::shared().setFullAuto(true);
    EXPECT_TRUE(eventsOf("ask rm x").contains("text accept"));
    // The option is still on here; only the shared setting has changed. The run must look at the
    // setting when the question comes, not just at the start.
    Settings::shared().setFullAuto(false);
    ASSERT_TRUE(start("ask rm x"));
    EXPECT_TRUE(waitFor("asks Shell rm x")) << "it was switched off meanwhile";
}

TEST_F(CodexProviderTest, TheAnswerReachesTheProgram) {
    ASSERT_TRUE(start("ask npm test; edit /etc/a.txt 12; question; question"));
    ASSERT_TRUE(waitFor("asks Shell npm test"));
    const PermissionRequest first = request;
    run->respond(first, {allowAlways});
    ASSERT_TRUE(waitFor("asks Edit etc/a.txt"));
    EXPECT_EQ(request.detail, "/etc/a.txt" + QString("\n+a").repeated(12));
    EXPECT_EQ(RiskClassifier::assess(request), "/etc/a.txt");
    // This request has been answered already. A second answer must not reach the program, or an
    // "accept" would show up among the texts below.
    run->respond(first, {allow});
    run->respond(request, {deny});
    ASSERT_TRUE(waitFor("asks Question Which colour?"));
    EXPECT_EQ(events.filter("text"), (QStringList{"text acceptForSession", "text decline"}));

    events.clear();
    // Codex's answers are keyed by the ID of the question, not by its text.
    run->respond(request, {answers, {{"colour", {"Blue"}}, {"name", {"a"}}}});
    ASSERT_TRUE(waitFor("asks Question Which colour?"));
    EXPECT_TRUE(events.contains("text You said: Blue; a"));
    // A refusal still answers both questions, with nothing in them, so the program doesn't wait
    // for ever.
    run->respond(request, {deny});
    EXPECT_TRUE(waitFor("text You said: nothing; nothing"));
}

TEST_F(CodexProviderTest, AQuestionInAMessageOutlastsItsTurn) {
    for (const PermissionReply::Kind reply : {answers, deny}) {
        events.clear();
        ASSERT_TRUE(start("async; text Meanwhile."));
        ASSERT_TRUE(waitFor("text Meanwhile."));
        // value() keeps an empty list from crashing the test; the size check then fails instead.
        ASSERT_EQ(request.questions.value(0).options.size(), 2);
        PermissionReply answer{reply};
        if (reply == answers)
            answer.answers[request.questions[0].id] = {"Blue"};
        run->respond(request, answer);
        // The run may finish only after the reply, though the text has long arrived. A refusal
        // ends it too, but sends no message.
        ASSERT_TRUE(waitFor("finished - S"));
        EXPECT_EQ(events.contains("text You said: Which colour? Blue"), reply == answers);
    }
}

TEST_F(CodexProviderTest, TriesAnotherModelOnce) {
    const QStringList served = eventsOf("refuse; text Done.");
    EXPECT_EQ(served.value(1), "note The config.toml model isn't available — using usual");
    // The retry starts a new thread, so the finish must carry the ID of the second "started" event
    // instead of S.
    EXPECT_EQ(served.last(), "finished - " + served.value(2).section(' ', 1)) << "a new thread";
    // mid(3) skips the start, the note and the second start. Being refused again is final.
    EXPECT_EQ(eventsOf("fail " + refusal).mid(3), QStringList{"failed " + refusal});

    breakAppServer();
    const QString note =
        "note The config.toml model isn't available — retrying with Codex's default";
    EXPECT_EQ(eventsOf("refuse; text Done."),
              (QStringList{"started S", note, "started S", "text Done.", "finished - S"}));
    EXPECT_EQ(eventsOf("fail " + refusal),
              (QStringList{"started S", note, "started S", "failed " + refusal}));
}

TEST_F(CodexProviderTest, WithoutAnAppServerItGoesOnWithExec) {
    breakAppServer();
    EXPECT_EQ(
        eventsOf("run ls; retry No network; usage 50 5"),
        (QStringList{"started S", "Shell ls", "tool ends", "note No network", "finished - S"}))
        << "nobody knows what the thread had used before";
    // Exec counts for the whole thread. The run before ended at 50+5, so 80+9 now means 30+4 for
    // this one.
    EXPECT_EQ(eventsOf("usage 80 9").value(1), "used 30+4");
    EXPECT_EQ(eventsOf("exit 2").last(), "failed Codex exited (2)");
    // A new thread has used nothing before, so its count is reported in full.
    options.resumeID.reset();
    EXPECT_EQ(eventsOf("usage 80 9").value(1), "used 80+9");

    events.clear();
    ASSERT_TRUE(start("child; text a; wait 60"));
    ASSERT_TRUE(waitFor("text a"));
    run->cancel();
    EXPECT_EQ(events.last(), "failed Cancelled");
    EXPECT_TRUE(waitUntil([&] { return !isAlive(events[1].section(' ', 1)); }));
}

TEST_F(CodexProviderTest, StartsNothingAgainAfterACancel) {
    // It outlives the refusal of its model until it is told to go.
    UserPrograms::install("codex", R"(
        echo "$1" >> ~/starts
        [ "$1" = app-server ] && exit 2
        trap '' TERM
        echo '{"type":"turn.failed","error":{"message":"This MODEL is not supported"}}'
        until [ -e go ]; do sleep 0.01; done)");
    ASSERT_TRUE(start(""));
    ASSERT_TRUE(waitUntil([&] { return !events.isEmpty(); }));
    run->cancel();
    // A folder will do, as -e asks only whether the name exists.
    QDir(folder.path()).mkdir("go");
    runTask(run->ended());
    EXPECT_EQ(events.mid(1), QStringList{"failed Cancelled"});
    // A retry after the cancel would have added another "exec".
    EXPECT_EQ(UserPrograms::read("starts"), "app-server\nexec\n");
}

TEST_F(CodexProviderTest, TheRunMayBeDroppedAtAnyEvent) {
    for (endsAt = 0; endsAt < std::variant_size_v<AIEvent>; ++endsAt) {
        events.clear();
        // The refusal at the start makes the run begin twice, so it is also dropped in the middle
        // of changing the model.
        ASSERT_TRUE(start("refuse; text a; run ls; usage 1 1"));
        EXPECT_TRUE(waitUntil([this] { return !run || !events.filter("finished").isEmpty(); }));
    }
}
