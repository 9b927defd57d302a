/*
 * Checks the turns of a LocalBrain against a FakeOllama whose manners say, piece by piece, what it
 * sends. A turn passes text on sentence by sentence while it arrives, gathers the tool calls and
 * returns both at the end; what was heard goes into the history for the next question. The tests
 * look at three places: the sentences heard, the TurnResult and the next question that the server
 * gets, which shows what is remembered. Time comes from a ManualClock, so limits are reached by
 * moving it and not by waiting.
 */
#include "brains/local/local_brain.h"

#include <QJsonArray>

#include "brains/local/prepare_local_brain.h"
#include "model/app_model.h"
#include "model/settings.h"
#include "testing/fake_ollama.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

using State = LocalBrainStatus::State;

const TurnResult openNotes{"", {{"open_app", deed::OpenApp{"Notes"}}}};
// Bars part the pieces of an answer: "say" sends words, "call" a tool with its arguments, "raw" a
// line as it is, "wait" pauses and "cut" breaks off.
const QString callNotes = R"(call open_app {"name": "Notes"})";

/// A user whose model server is played by a stand-in.
struct Home {
    ManualClock clock;
    FakeOllama server;
    ConversationHistory history{10};
    // Built from the clock, the history and the server's address, so it must stay below them.
    LocalBrain brain{clock, history, server.address()};
    QStringList heard;
    // Holds a pointer to this Home, which therefore must not be copied or moved.
    SentenceHandler onSentence = [this](const QString &sentence) { heard += sentence; };

    Home() {
        Settings::shared().setLocaleID("en-US");
        runTask(brain.prepare("PROJECTS"));
        // Preparing has already reached the server. Cleared, the list counts only what a test
        // itself asks.
        server.questions.clear();
    }

    Task<std::optional<TurnResult>> turn(const QString &manner, const QString &text = "hi") {
        // Replaces whatever manners are left, so the next question gets this one. Tests that call
        // the brain directly set them on their own.
        server.manners = {manner};
        heard.clear();
        return brain.turn(text, "PROJECTS", {"LIVE"}, onSentence);
    }

    // Needs at least one question, as the last of an empty list can't be read.
    QJsonValue newest() const { return server.questions.last(); }
    /// What the newest question holds besides the system's prompt: "user hi|assistant Yes".
    QString sent() const {
        QStringList lines;
        for (const QJsonValue &message : newest()["messages"].toArray())
            if (message["role"] != "system")
                lines += message["role"].toString() + ' ' + message["content"].toString();
        // The brain puts the live context before the request. Without it the expected strings hold
        // only what was said.
        return lines.join('|').remove("LIVE\n\nREQUEST: ");
    }
    QStringList offered() const {
        QStringList names;
        for (const QJsonValue &tool : newest()["tools"].toArray())
            names += tool["function"]["name"].toString();
        return names;
    }
};

} // namespace

TEST(LocalBrain, SpeaksSentenceBySentence) {
    Home home;
    const auto result =
        runTask(home.turn("say It's noon. And|say  warm. |say ```sh\nrm|say \n```"));
    const QString whole = "It's noon. And warm. ```sh\nrm\n```";
    EXPECT_EQ(result, (TurnResult{.text = "It's noon. And warm.", .written = whole}));
    EXPECT_EQ(home.heard, (QStringList{"It's noon.", "And warm."}));

    EXPECT_EQ(runTask(home.turn("say Fine.|" + callNotes, "thanks")),
              (TurnResult{"Fine.", openNotes.actions}));
    // The history keeps the written form with the code, so that the user can refer to it later.
    EXPECT_EQ(home.sent(), "user hi|assistant " + whole + "|user thanks");

    // An answer of nothing but code is still a result, though there is nothing to say.
    EXPECT_EQ(runTask(home.turn("say ```|say ls```")), (TurnResult{.written = "```ls```"}));
    EXPECT_EQ(home.heard, QStringList());
}

// "Go on" does, from there.
TEST(LocalBrain, RemembersWhatWasHeardOfAnAnswerThatWasCut) {
    const struct {
        const char *manner, *heard;
        // When the connection breaks, the unfinished "Half" or "Two" is dropped. When the server
        // itself ends at its limit of length, the rest, "Tw", is spoken as well and the end is
        // tooLong.
        AnswerEnd end;
    } cases[] = {
        {"say One. Half|cut", "One.", AnswerEnd::brokenOff},
        {"say One. Half|call open_app {}|cut", "One.", AnswerEnd::brokenOff},
        {"say One. Two|huge", "One.", AnswerEnd::brokenOff},
        {R"(say One. Tw|raw {"done": true, "done_reason": "length"})", "One. Tw",
         AnswerEnd::tooLong},
    };
    for (const auto &[manner, heard, end] : cases) {
        SCOPED_TRACE(manner);
        Home home;
        const auto result = runTask(home.turn(manner));
        ASSERT_TRUE(result);
        EXPECT_EQ(result->end, end);
        EXPECT_EQ(home.heard.join(' '), heard);
        EXPECT_TRUE(runTask(home.turn("say Yes. ", "go on")));
        // The next question shows the assistant with exactly the words that were heard, so the
        // model continues from where the user lost it.
        EXPECT_EQ(home.sent(), QString("user hi|assistant %1|user go on").arg(heard));
    }
}

TEST(LocalBrain, WritesDownALetterThatIsGivenInWords) {
    Home home;
    const auto result = runTask(
        home.turn("say Here it is:\n\nDear Bo,\nall is |say well.\n\nAnn", "write a letter to Bo"));
    ASSERT_TRUE(result && result->actions.size() == 1);
    // What follows the first blank line becomes the deed, joined across the pieces, and only the
    // introduction before it is spoken.
    EXPECT_EQ(result->actions[0].deed, Deed(deed::Write{"Dear Bo,\nall is well.\n\nAnn"}));
    EXPECT_EQ(home.heard, QStringList("Here it is:"));
}

// Whatever goes wrong, half a sentence is never spoken and nothing is remembered.
TEST(LocalBrain, GivesNothingWhenNothingWasHeard) {
    // Thoughts between the think tags don't count as an answer, nor does a lone "…" after them.
    const std::pair<const char *, const char *> cases[] = {
        {"cut", ""},       {"say Half a sen|cut", ""},
        {"500", ""},       {"raw {\"error\": \"out of memory\"}", ""},
        {"raw hello", ""}, {"say <think>Hm. </think> …", ""},
    };
    for (const auto &[manner, heard] : cases) {
        SCOPED_TRACE(manner);
        Home home;
        EXPECT_EQ(runTask(home.turn(manner)), std::nullopt);
        EXPECT_EQ(home.heard.join(' '), heard);
        // A line that can't be read does no harm by itself if words follow it.
        EXPECT_TRUE(runTask(home.turn("raw hello|say Yes. ", "again")));
        EXPECT_EQ(home.heard, QStringList("Yes."));
        // The failed "hi" is missing, so no question without an answer stays in the history.
        EXPECT_EQ(home.sent(), "user again");
    }
}

TEST(LocalBrain, WaitsOnlyForTheFirstWord) {
    // An easy turn gives up after 4 seconds, a usual one after 12.
    for (const auto &[isEasy, limit] : {std::pair(true, 4s), {false, 12s}}) {
        Home home;
        home.server.manners = {"wait|say Late."};
        home.server.onWait = [&] {
            // One millisecond before the limit the connection must still be open. Handling events
            // first gives a timer that is set too short the chance to show itself.
            home.clock.advance(limit - 1ms);
            QCoreApplication::processEvents();
            EXPECT_EQ(home.server.open(), 1);
            home.clock.advance(1ms);
        };
        EXPECT_EQ(runTask(isEasy ? home.brain.easyTurn("hi", {}) : home.turn("wait|say Late.")),
                  std::nullopt);
        EXPECT_TRUE(waitUntil([&] { return home.server.open() == 0; }));
    }

    Home home;
    home.onSentence = [&](const QString &sentence) {
        home.heard += sentence;
        // A minute passes after the first sentence, far more than either limit, and the turn still
        // ends well.
        home.clock.advance(1min);
    };
    EXPECT_TRUE(runTask(home.turn("say Well. |say Yes.")));
}

TEST(LocalBrain, IsNotQuickWhileTheModelIsLoaded) {
    Home home;
    // New facts change the prompt. Without them warm would have nothing to load and the server
    // would never wait.
    home.brain.facts = [](const auto &...) { return QString("FACTS"); };
    home.server.loading = "wait";
    // Four seconds are the whole patience of an easy turn, and here the loading uses them up.
    home.server.onWait = [&] { home.clock.advance(4s); };
    const TaskSlot warming(home.brain.warm("PROJECTS"));
    EXPECT_EQ(runTask(home.brain.easyTurn("open my notes", {})), std::nullopt);
    // Lets the loading finish, after which a usual turn gets its answer.
    home.server.goOn();
    EXPECT_TRUE(runTask(home.turn("say Yes.")));
}

TEST(LocalBrain, LeavesAllButSimpleActionsToOthers) {
    // An easy turn gives either complete simple actions or nothing, so that another brain can take
    // the request. One call that it can't carry out spoils the good one beside it, and words
    // without an action aren't enough. Words beside an action are dropped.
    const std::pair<QString, std::optional<TurnResult>> cases[] = {
        {callNotes, openNotes},
        {"say Opening it.|" + callNotes, openNotes},
        {callNotes + "|call escalate {}", {}},
        {callNotes + "|call web_search {\"query\": \"x\"}", {}},
        {callNotes + "|call timer {\"action\": \"start\"}", {}}, // for how long?
        {"say It's noon.", {}},
    };
    for (const auto &[manner, result] : cases) {
        Home home;
        home.server.manners = {manner};
        EXPECT_EQ(runTask(home.brain.easyTurn("open my notes", {"LIVE"})), result)
            << manner.toStdString();
        // Read before the next turn, which would become the newest question and offer other tools.
        EXPECT_EQ(home.offered().size(), 10);
        runTask(home.turn("say Yes."));
        // An easy turn that was handed on leaves no trace, and one that succeeded is kept with an
        // empty answer.
        EXPECT_EQ(home.sent(), result ? "user open my notes|assistant |user hi" : "user hi");
    }
}

// However late the server answers, a stopped turn says and does nothing more. Only what was heard
// of its answer is remembered.
TEST(LocalBrain, EndsWithItsTask) {
    // What the coroutine needs comes as parameters, which live in its frame. The references must
    // outlive the task.
    const auto follow = [](Home &home, bool isFollowUp, bool &hasEnded) -> Task<> {
        if (isFollowUp)
            co_await home.brain.followUp(home.onSentence);
        else
            co_await home.brain.turn("stopped", "", {"LIVE"}, home.onSentence);
        hasEnded = true;
    };
    for (const bool isFollowUp : {false, true})
        for (const QString manner :
             {"wait|say One. Two. ", "say One. |wait|say Two. ", "say One. Tw|wait|say o. Three.",
              "say One. |call files {}|wait", "call files {}|wait|say One."}) {
            SCOPED_TRACE(manner.toStdString());
            Home home;
            // A follow-up needs a call with a recorded result before it. The plain turn gets the
            // same beginning, so that both can be compared.
            runTask(home.turn("call files {}"));
            home.brain.record("none");
            bool waits = false;
            bool hasEnded = false;
            home.server.onWait = [&] { waits = true; };
            home.server.manners = {manner};
            // Declared after all that the task refers to, so it is destroyed, and the task with
            // it, first.
            TaskSlot slot(follow(home, isFollowUp, hasEnded));
            ASSERT_TRUE(waitUntil([&] { return waits; }));
            slot.stop();
            // Copied at the moment of the stop. Whatever the server sends after goOn must add
            // nothing to it.
            const QStringList heard = home.heard;
            home.server.goOn();
            // The server learns that nobody listens any more.
            ASSERT_TRUE(waitUntil([&] { return home.server.open() == 0; }));
            QCoreApplication::processEvents();
            EXPECT_EQ(home.heard, heard);
            // The stopped coroutine isn't resumed, so the line after its co_await never runs.
            EXPECT_FALSE(hasEnded);
            runTask(home.turn("say Yes.", "next"));
            // A stopped turn is kept only if a sentence was heard, as the request and those
            // sentences. With "say One. Tw|wait" that is "One." A stopped follow-up leaves
            // nothing, whatever was heard.
            const QString kept = isFollowUp || heard.isEmpty()
                                     ? QString()
                                     : "|user stopped|assistant " + heard.join(' ');
            EXPECT_EQ(home.sent(), "user hi|assistant |tool none" + kept + "|user next");
        }
}

TEST(LocalBrain, StopsInTheMiddleOfAPiece) {
    Home home;
    TaskSlot slot;
    home.onSentence = [&](const QString &sentence) {
        home.heard += sentence;
        // The stop comes from within the handler, while the other two sentences of the same piece
        // have already arrived. They must not be spoken.
        slot.stop();
    };
    const auto run = [](Home &home) -> Task<> { co_await home.turn("say One. Two. Three. "); };
    slot.start(run(home));
    ASSERT_TRUE(waitUntil([&] { return !home.heard.isEmpty() && home.server.open() == 0; }));
    EXPECT_EQ(home.heard, QStringList("One."));
}

TEST(LocalBrain, AnswersOneRequestAfterTheOther) {
    Home home;
    QStringList ended;
    // The text is taken by value: the string made from "1" dies with the line that starts the
    // task, long before the coroutine is done with it.
    const auto run = [](Home &home, QString text, QStringList &ended) -> Task<> {
        co_await home.brain.turn(text, "", {}, home.onSentence);
        ended += text;
    };
    home.server.manners = {"say First. |wait", "say Second."};
    home.server.onWait = [&] {
        // Gives the second turn the chance to send its question too early. One question proves
        // that it waits for the first to end.
        QCoreApplication::processEvents();
        EXPECT_EQ(home.server.questions.size(), 1);
        home.server.goOn();
    };
    const TaskSlot first(run(home, "1", ended));
    const TaskSlot second(run(home, "2", ended));
    ASSERT_TRUE(waitUntil([&] { return ended.size() == 2; }));
    EXPECT_EQ(home.heard, (QStringList{"First.", "Second."}));
}

TEST(LocalBrain, WarmsUpOnlyForANewPrompt) {
    Home home;
    const auto count = [&] {
        runTask(home.brain.warm("PROJECTS"));
        return home.server.questions.size();
    };
    // The prompt is still the one from the Home's preparation, so nothing is sent.
    EXPECT_EQ(count(), 0);
    home.brain.facts = [](const auto &...) { return QString("FACTS"); };
    EXPECT_EQ(count(), 1);
    // A single token is enough, since the aim is to have the model read the prompt and not to
    // answer.
    EXPECT_EQ(QJsonValue(home.server.questions[0])["options"]["num_predict"], 1);
    EXPECT_EQ(QJsonValue(home.server.questions[0])["keep_alive"], "30m");
    // The projects come after the facts, at the very end of the system's prompt.
    EXPECT_TRUE(QJsonValue(home.server.questions[0])["messages"][0]["content"].toString().endsWith(
        "\n\nFACTS\n\nPROJECTS"));
    // For easy turns alone the prompt and the tools are others, so the model must be warmed again.
    home.brain.easyOnly = true;
    // Any negative number of minutes is sent as "-1m", which tells Ollama to keep the model loaded
    // without end.
    Settings::shared().setBrainIdleMinutes(-5);
    EXPECT_EQ(count(), 2);
    EXPECT_EQ(QJsonValue(home.server.questions[1])["keep_alive"], "-1m");
    EXPECT_EQ(home.offered().size(), 10);
    EXPECT_EQ(count(), 2);
    // The settings belong to the whole process, so the value is put back for the tests that
    // follow.
    Settings::shared().setBrainIdleMinutes(30);
}

TEST(LocalBrain, AModelThatRefusesToolsIsAskedWithoutThem) {
    Home home;
    home.server.takesTools = false;
    home.server.manners = {"say Yes.", "say Yes."}; // the first is refused
    EXPECT_EQ(runTask(home.brain.turn("hi", "PROJECTS", {"LIVE"}, home.onSentence)),
              (TurnResult{"Yes.", {}}));
    EXPECT_EQ(home.heard, QStringList("Yes."));
    EXPECT_TRUE(home.offered().isEmpty());
    // The system's prompt changes too: it no longer speaks of a tool that isn't offered.
    EXPECT_FALSE(home.newest()["messages"][0]["content"].toString().contains("delegate"));

    home.server.questions.clear();
    EXPECT_TRUE(runTask(home.turn("say Sure.")));
    EXPECT_EQ(runTask(home.brain.easyTurn("open my notes", {})), std::nullopt);
    // The refusal is remembered: the usual turn asks once, without tools, and the easy one, which
    // can't act without them, doesn't ask at all.
    EXPECT_EQ(home.server.questions.size(), 1);
}

TEST(LocalBrain, AnotherModelIsLoadedInThePlaceOfTheOld) {
    Home home;
    home.server.models += "other";
    Settings::shared().setBrainModel("other");
    runTask(home.brain.prepare("PROJECTS"));
    // The questions may arrive after prepare has returned, so both are awaited.
    EXPECT_TRUE(waitUntil([&] { return home.server.questions.size() == 2; }));
    const QJsonValue unloaded = home.server.questions[0], loaded = home.server.questions[1];
    EXPECT_EQ(unloaded["model"], Settings::usualBrainModel);
    // No messages and no time to stay make Ollama unload the old model, and this comes before the
    // new one is loaded.
    EXPECT_EQ(unloaded["keep_alive"], "0m");
    EXPECT_TRUE(unloaded["messages"].toArray().isEmpty());
    EXPECT_EQ(loaded["model"], "other");
    Settings::shared().setBrainModel(Settings::usualBrainModel);
}

TEST(LocalBrain, SingleQuestionsLeaveNoTrace) {
    Home home;
    // One entry for each question below, in order: four for ask, then two for line.
    home.server.manners = {"say A c|say at.",
                           "say A c|cut",
                           "say A c|cut",
                           "raw hello|cut",
                           "say \n\"Two cats\" \nand more",
                           "say `"};
    QString pieces;
    BrainQuestion question{.image = "anBlZw==",
                           .system = "s",
                           .request = "What's this?",
                           .earlier = {{"1", "a"}, {"2", "b"}},
                           .onPiece = [&](const QString &piece) { pieces += piece + '|'; }};
    const auto answer = [&] {
        const auto given = runTask(home.brain.ask(question));
        return given ? given->text : "none";
    };
    EXPECT_EQ(answer(), "A cat.");
    EXPECT_EQ(home.sent(), "user 1|assistant a|user 2|assistant b|user What's this?");
    EXPECT_EQ(answer(), "none");
    // From here on an answer that breaks off is good enough: "A c" is returned where it was
    // refused before. With no words at all there is still no answer.
    question.needsEnd = false;
    EXPECT_EQ(answer(), "A c");
    EXPECT_EQ(answer(), "none");
    // Pieces are handed on as they arrive, even those of the second question, which gives no
    // answer in the end.
    EXPECT_EQ(pieces, "A c|at.|A c|A c|");
    // Takes the first line that isn't empty, without its quotation marks. A lone backtick leaves
    // nothing, so the next question gives no line.
    EXPECT_EQ(runTask(home.brain.line(question)), "Two cats");
    EXPECT_EQ(runTask(home.brain.line(question)), std::nullopt);
    runTask(home.turn("say Yes."));
    // Neither the questions nor the earlier exchanges given with them have entered the history.
    EXPECT_EQ(home.sent(), "user hi");
}
