/*
 * Tests UpperBrain's turns and follow-ups against scripted online providers, with a clock moved by
 * hand. Home connects groq, and its helpers script the next reply, run the brain to its end and
 * read the last request back, so a test sees both what the user heard and what the provider was
 * told. The remembered conversation shows up in the next request, which is why several checks
 * first ask another question. A follow-up needs a tool result handed in through record()
 * beforehand.
 */
#include "brains/online/upper_brain.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

#include "brains/tests/online_home.h"

using namespace vebo;

namespace {

struct Home : OnlineHome {
    QStringList heard;
    // The handler holds this Home's address, so a Home has to stay where it was built.
    SentenceHandler onSentence = [this](const QString &sentence) { heard += sentence; };

    Home() {
        settings.setLocaleID("en-US");
        connectProvider("groq", "openai/gpt-oss-20b");
    }

    std::optional<TurnResult> turn(const QString &manner, const QString &text = "hi",
                                   Lane lane = Lane::quick) {
        // The script and the heard sentences start anew with each turn, so what is in them
        // afterwards belongs to this turn.
        setManners("groq", {manner});
        heard.clear();
        return runTask(brain.turn(text, "PROJECTS", {"LIVE"}, lane, onSentence));
    }
    std::optional<TurnResult> followUp(const QString &manner) {
        setManners("groq", {manner});
        heard.clear();
        return runTask(brain.followUp(onSentence));
    }

    QJsonObject sent() const {
        return QJsonDocument::fromJson(provider.requests.last().body).object();
    }
    QString systemPrompt() const { return sent()["messages"][0]["content"].toString(); }
    /// "user hi|assistant Yes", the messages of the last request without the system's
    QString conversation() const {
        QStringList lines;
        for (const QJsonValue &message : sent()["messages"].toArray())
            if (message["role"] != "system")
                lines += message["role"].toString() + ' ' + message["content"].toString();
        return lines.join('|');
    }
};

// The live lines given to turn() stand before the words of each request, also in the remembered
// ones.
const QString request = "user LIVE\n\nREQUEST: ";
const TurnResult answer{"All good. Perché no?", {}};
const TurnResult openNotes{"All good.", {{"open_app", deed::OpenApp{"Notes"}}}};

} // namespace

TEST(UpperBrain, AnswersAndRemembersForTwentyMinutes) {
    Home home;
    home.brain.facts = [](const auto &...) { return QString("FACTS"); };
    EXPECT_TRUE(home.brain.isAvailable());
    EXPECT_EQ(home.turn("answer", "a"), answer);
    EXPECT_EQ(home.heard, QStringList({"All good.", "Perché no?"}));
    EXPECT_TRUE(home.systemPrompt().startsWith("You are Vebo"));
    EXPECT_TRUE(home.systemPrompt().contains("\n- open_app("));
    EXPECT_TRUE(home.systemPrompt().endsWith("\n\nFACTS\n\nPROJECTS"));

    EXPECT_EQ(home.turn("500", "b"), std::nullopt); // and is not remembered
    // Exactly 20 minutes after the answer to "a" the conversation still counts; with one second
    // more, below, the request goes out without it.
    home.clock.advance(20min);
    EXPECT_EQ(home.turn("answer", "c"), answer);
    EXPECT_EQ(home.conversation(), request + "a|assistant All good. Perché no?|" + request + "c");
    home.clock.advance(20min + 1s);
    EXPECT_EQ(home.turn("answer", "d"), answer);
    EXPECT_EQ(home.conversation(), request + "d");
}

TEST(UpperBrain, AllowsLongerAnswersToHarderRequests) {
    const struct {
        BrainMode mode;
        Lane lane;
        int maxTokens;
    } cases[] = {{BrainMode::saver, Lane::quick, 350},
                 {BrainMode::saver, Lane::think, 900},
                 {BrainMode::pro, Lane::quick, 600},
                 {BrainMode::pro, Lane::vision, 1600}};
    Home home;
    for (const auto &[mode, lane, maxTokens] : cases) {
        home.settings.setBrainMode(mode);
        EXPECT_EQ(home.turn("answer", "hi", lane), answer);
        EXPECT_EQ(home.sent()["max_tokens"], maxTokens);
    }
}

TEST(UpperBrain, RemembersWhatWasHeardOfAnAnswerThatTheUserCutShort) {
    Home home;
    home.setManners("groq", {"text+half+stall"});
    TaskSlot turn;
    // home is a parameter and not a capture: a coroutine keeps its parameters in its own frame,
    // while captures would live in the lambda.
    const auto ask = [](Home &home) -> Task<> {
        co_await home.brain.turn("a story", {}, {"LIVE"}, Lane::quick, home.onSentence);
    };
    turn.start(ask(home));
    // The stop has to come after the first whole sentence, which is what gets remembered; the half
    // one behind it is left out.
    ASSERT_TRUE(waitUntil([&] { return !home.heard.isEmpty(); }));
    turn.stop();
    EXPECT_TRUE(home.turn("answer", "go on"));
    EXPECT_EQ(home.conversation(), request + "a story|assistant All good.|" + request + "go on");
}

TEST(UpperBrain, GoesOnWithWhatItsToolsGave) {
    Home home;
    EXPECT_EQ(home.turn("text+actions"), openNotes);
    EXPECT_EQ(home.heard, QStringList()) << "it may be a guess";
    const qsizetype requests = home.provider.requests.size();
    // No result has been recorded since the turn, so the follow-up ends without a request.
    EXPECT_EQ(home.followUp("answer"), std::nullopt);
    EXPECT_EQ(home.provider.requests.size(), requests) << "nothing was there to read";

    home.brain.record("3 files");
    EXPECT_EQ(home.followUp("text+actions"), openNotes);
    EXPECT_TRUE(home.conversation().endsWith(
        "assistant All good.\n"
        R"({"actions":[{"args":{"name":"Notes"},"tool":"open_app"}]}|user [Vebo's result] 3 files)"));
}

TEST(UpperBrain, ForgetsAFollowUpThatANewerRequestHasOvertaken) {
    Home home;
    home.connectProvider("gemini", "gemini-3-flash-lite");
    ASSERT_TRUE(home.turn("text+actions"));
    home.brain.record("ok");

    // The newer request is asked and answered while the follow-up waits for its first brain.
    home.setManners("groq", {"stall", "answer"});
    std::optional<TurnResult> newer;
    // The outer optional tells whether the follow-up has ended, the inner one what it gave. Both
    // results are declared before the slots, so they outlive the tasks that write to them.
    std::optional<std::optional<TurnResult>> older;
    const auto keep = [](Task<std::optional<TurnResult>> task, auto &result) -> Task<> {
        result = co_await task;
    };
    TaskSlot newerSlot;
    // Starting the newer turn from the stall makes sure that the follow-up is already waiting for
    // groq.
    home.provider.onStall = [&] {
        newerSlot.start(keep(home.brain.turn("b", {}, {}, Lane::quick, home.onSentence), newer));
    };
    const TaskSlot olderSlot(keep(home.brain.followUp(home.onSentence), older));
    ASSERT_TRUE(waitUntil([&] { return newer.has_value(); }));
    EXPECT_FALSE(older);
    // After 10 seconds the follow-up leaves groq and asks gemini, yet it ends with nothing, since
    // the newer turn has been answered meanwhile.
    home.clock.advance(10s);
    ASSERT_TRUE(waitUntil([&] { return older.has_value(); }));
    EXPECT_EQ(*older, std::nullopt);
    EXPECT_EQ(home.provider.requests.last().host, "generativelanguage.googleapis.com");

    home.turn("answer", "c");
    // These are the answers to the first request and to "b"; the follow-up has left none.
    EXPECT_EQ(home.conversation().count("assistant"), 2);
}

// Nobody who may keep requests gets to read what was read for the user, as long as the conversation
// holds it.
TEST(UpperBrain, KeepsWhatItReadAmongDiscreetBrains) {
    Home home;
    home.connectProvider("kilo", "nvidia/nemotron-3.5-lightning:free");
    home.setManners("kilo", {"answer"});
    home.brain.record({"open_app", deed::OpenApp{"Notes"}}, {"ok"});
    EXPECT_EQ(home.turn("answer"), answer);

    // What was looked at now guards the conversation. With groq answering 404 the question goes to
    // kilo, but without the history.
    home.brain.record({"look", deed::Look{LookSource::selection}}, {"my letter"});
    EXPECT_EQ(home.turn("404"), answer) << "a new question is for anybody";
    EXPECT_EQ(home.provider.requests.last().host, "api.kilo.ai");
    EXPECT_EQ(home.conversation(), request + "hi") << "but what was read isn't";
    // Steps of 10 minutes stay under the 20 after which the conversation would be forgotten, so
    // the guard is still up after five turns.
    for (int turn = 1; turn < 6; ++turn) {
        home.clock.advance(10min);
        EXPECT_EQ(home.turn("answer"), answer) << turn;
        EXPECT_NE(home.provider.requests.last().host, "api.kilo.ai");
    }
    home.brain.record("the last guarded turn goes on");
    // A follow-up makes no sense without the history, so when groq fails it isn't passed on to
    // kilo and ends with nothing.
    EXPECT_EQ(home.followUp("500"), std::nullopt);
    EXPECT_EQ(home.turn("404"), answer) << "nobody has chosen that brain";
    EXPECT_EQ(home.provider.requests.last().host, "api.kilo.ai");
    EXPECT_EQ(home.conversation(), request + "hi") << "an answer may have repeated it";

    home.brain.record({"usage", deed::Usage{}}, {"3 dollars"});
    home.clock.advance(21min);
    EXPECT_EQ(home.turn("404"), answer) << "all is forgotten";
}
