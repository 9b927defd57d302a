/*
 * Puts requests to a chain of scripted providers and checks which one answers, what the user
 * hears, and which brains can still be asked afterwards. A test sets the manner in which a
 * provider replies, runs a request to its end or stops it, and then reads the runner's chain,
 * ledger and outgoing lines next to the health statuses. The tests move the clock by hand, so
 * rests and stalls pass without real waiting. Who answered last matters to the next request,
 * because that provider moves to the front of the chain.
 */
#include "brains/online/chain_runner.h"

#include "brains/tests/online_home.h"
#include "testing/user_programs.h"

using namespace vebo;

namespace {

// The two constants must stay in step: the sentences joined by one space give the text. The text
// is compared with the result, the sentences with what was heard while it arrived.
const QString wholeAnswer = "All good. Perché no?";
const QStringList wholeSpeech{"All good.", "Perché no?"};

/// Three free providers, asked in this order.
const QStringList providers{"groq", "gemini", "zai"};

// Keeps what the user heard apart from what was sent out, so a test can tell a silent change of
// provider from an answer that was spoken twice.
struct Home : OnlineHome {
    QStringList heard;
    QStringList outgoing;

    Home() {
        connectProvider("groq", "openai/gpt-oss-20b");
        connectProvider("gemini", "gemini-3-flash-lite");
        connectProvider("zai", "glm-5-flash");
        // This hook and the next one hold a pointer to this Home, so it must stay where it was
        // built for as long as the runner is in use.
        runner.onOutgoing = [this](const QString &line) { outgoing.append(line); };
        // A provider that stalls has nothing more to say until its time is up.
        provider.onStall = [this] { clock.advance(10s); };
    }

    UpperRequest request() {
        return {.system = "rules",
                .messages = {{.content = "hi"}},
                .onSentence = [this](const QString &sentence) { heard.append(sentence); }};
    }

    /// Who answers: the provider, or an empty text.
    QString ask() {
        // Only the speech starts afresh here; the outgoing lines go on adding up over several
        // calls until a test clears them.
        heard.clear();
        const auto answer = runTask(runner.run(request()));
        if (!answer)
            return {};
        // Works for whole answers only. Tests of shortened or broken-off answers call the runner
        // themselves, because this check would fail on them.
        EXPECT_EQ(answer->text, wholeAnswer);
        EXPECT_EQ(answer->target, runner.lastServed());
        return answer->target.provider;
    }

    // Gives the providers in the order in which a quick request would ask them, so tests can check
    // the order as well as who is missing.
    QStringList usable() const {
        QStringList ids;
        for (const BrainTarget &target : runner.chain(Lane::quick, Privacy::anybody))
            ids.append(target.provider);
        return ids;
    }
};

} // namespace

// Each fault of a provider before it has said a sentence, once, twice and three times in a row: the
// next good one answers, whole and once.
TEST(ChainRunner, AnswersFromTheFirstGoodBrain) {
    // The manners that start with "half" belong here because no full sentence has been heard yet,
    // so another provider may still begin from the start. A bare "429" rests for 3 seconds,
    // "429:30" for 30.
    const struct {
        const char *manner;
        std::chrono::seconds rest; ///< for which its model is left alone
    } faults[] = {
        {"404", 600s},    {"429", 3s},        {"429:30", 30s},     {"402", 0s},
        {"500", 0s},      {"error", 0s},      {"cut", 0s},         {"usage", 0s},
        {"half+cut", 0s}, {"half+close", 0s}, {"half+length", 0s},
    };
    for (const auto &[manner, rest] : faults) {
        for (qsizetype bad = 1; bad <= providers.size(); ++bad) {
            SCOPED_TRACE(testing::Message() << bad << " × " << manner);
            Home home;
            for (const QString &id : providers.first(bad))
                home.setManners(id, {manner});
            // With three bad providers the index is past the end and gives an empty string, which
            // is also what ask() returns when nobody answers.
            const QString served = providers.value(bad);
            EXPECT_EQ(home.ask(), served);
            EXPECT_EQ(home.heard, served.isEmpty() ? QStringList() : wholeSpeech);
            // One line goes out for each provider asked: 2 with one bad, 3 with two bad, and still
            // 3 with all bad, since there is no fourth to turn to.
            EXPECT_EQ(home.outgoing.size(), std::min<qsizetype>(bad + 1, 3));

            // Checks both sides of the limit: with a rest of 30 seconds groq is still missing
            // after 29 and back after one more. Without a rest the first step would turn the clock
            // back.
            if (rest > 0s) {
                home.clock.advance(rest - 1s);
                EXPECT_FALSE(home.usable().contains("groq"));
                home.clock.advance(1s);
            }
            EXPECT_TRUE(home.usable().contains("groq"));
            // Being usable again does not give groq its first place back: the provider that served
            // stays in front. Only when nobody served does groq still lead.
            EXPECT_EQ(home.usable().first(), served.isEmpty() ? "groq" : served);
        }
    }
}

TEST(ChainRunner, PausesOnlyTheModelThatAProviderWithoutKeysRefuses) {
    OnlineHome home;
    home.connectProvider("ovh", "gpt-oss-20b");
    home.provider.refusal = "Forbidden";
    home.setManners("ovh", {"403", "answer"});
    EXPECT_FALSE(runTask(home.runner.run({})));
    // The refusal is not held against the provider as a whole, which stays ready; just its model
    // leaves the chain, and here that empties it. After ten minutes the same model is asked again
    // and answers.
    EXPECT_TRUE(home.health.statuses().free["ovh"].isReady());
    EXPECT_TRUE(home.runner.chain(Lane::quick, Privacy::anybody).isEmpty());
    home.clock.advance(10min);
    EXPECT_TRUE(runTask(home.runner.run({})));
}

TEST(ChainRunner, NeverUsesARejectedKeyAgain) {
    for (const char *status : {"400", "401", "403"}) {
        Home home;
        // The refusal text goes with all three statuses, so even a 400 that carries it has to end
        // as an invalid key.
        home.provider.refusal = "API key not valid";
        home.setManners("groq", {status, "answer"});
        EXPECT_EQ(home.ask(), "gemini");
        EXPECT_EQ(home.health.statuses().free["groq"].state, BrainStatus::State::invalidKey);
        home.clock.advance(24h);
        EXPECT_EQ(home.usable(), QStringList({"gemini", "zai"}));
        // Time alone does not bring the key back, not even a day. The runner is told of the new
        // key and the health is set to ready before groq returns, behind gemini, which served
        // last.
        home.runner.keyChanged("groq");
        home.health.setStatus({BrainTarget::Kind::free, "groq"}, {BrainStatus::State::ready});
        EXPECT_EQ(home.usable(), QStringList({"gemini", "groq", "zai"}));
    }
}

// What arrives in odd ways, and what the user hears of it.
TEST(ChainRunner, SpeaksWhatIsMeantToBeHeard) {
    // An unfinished sentence is spoken in one case only: when the answer ran into its length
    // limit, "All g" is heard too. After an error or a cut just the full sentence is.
    const struct {
        const char *manner;
        QStringList heard;
        bool isAnswer;
    } cases[] = {
        {"answer", wholeSpeech, true},
        {"text+done+rest", wholeSpeech, true},
        {"text+bytes", wholeSpeech, true},
        {"text+code", {"All good."}, true},
        {"text+rest+actions", {"All good."}, true},
        {"actions", {}, true},
        // The user has heard a part, so nobody else begins from the start.
        {"text+half+error", {"All good."}, false},
        {"text+half+cut", {"All good."}, false},
        {"text+half+length", {"All good.", "All g"}, false},
    };
    for (const auto &[manner, heard, isAnswer] : cases) {
        Home home;
        home.setManners("groq", {manner});
        const auto answer = runTask(home.runner.run(home.request()));
        ASSERT_TRUE(answer) << manner;
        EXPECT_EQ(answer->end == AnswerEnd::whole, isAnswer) << manner;
        // The text of a broken-off answer has to match what was heard, apart from white space, for
        // example "All good. All g".
        if (!isAnswer) // the user may ask to go on from there
            EXPECT_EQ(answer->text.simplified(), heard.join(' '));
        EXPECT_EQ(home.heard, heard) << manner;
        EXPECT_EQ(home.outgoing.size(), 1) << manner;
    }
}

TEST(ChainRunner, EndsAnAnswerThatStopsHalfWay) {
    Home home;
    // Without the hook a stall no longer moves the clock, so the test itself decides when the
    // provider's time is up.
    home.provider.onStall = nullptr;
    home.setManners("groq", {"text+half+stall"});
    bool ended = false;
    // Takes its references as parameters, which are kept in the coroutine's own frame, while
    // captures would live in the lambda object.
    const auto ask = [](Home &home, bool &ended) -> Task<> {
        const auto answer = co_await home.runner.run(home.request());
        EXPECT_TRUE(answer && answer->end == AnswerEnd::brokenOff);
        ended = true;
    };
    // Declared after the things the task refers to, so it is destroyed before them.
    const TaskSlot slot(ask(home, ended));
    // The clock may move only once the first sentence has been heard; from then on ten seconds of
    // silence end the answer as broken off.
    ASSERT_TRUE(waitUntil([&] { return !home.heard.isEmpty(); }));
    home.clock.advance(10s);
    EXPECT_TRUE(waitUntil([&] { return ended; }));
    EXPECT_EQ(home.heard, QStringList("All good."));
}

TEST(ChainRunner, LearnsNothingFromAUserWhoStops) {
    Home home;
    home.provider.onStall = nullptr;
    home.setManners("groq", {"text+half+stall"});
    const auto ask = [](Home &home) -> Task<> { co_await home.runner.run(home.request()); };
    for (int times = 0; times < 6; ++times) {
        // Without this the wait below would succeed at once from the second round on, and the
        // request would be stopped before anything was said.
        home.heard.clear();
        TaskSlot slot(ask(home));
        ASSERT_TRUE(waitUntil([&] { return !home.heard.isEmpty(); }));
        slot.stop();
        // A minute is far beyond the ten seconds that end a stalled answer, so a request that
        // lived on after the stop would show up as a fault of groq.
        home.clock.advance(1min);
    }
    EXPECT_EQ(home.usable(), providers);
    // One line for each of the six rounds: stopping does not make the runner turn to the next
    // provider.
    EXPECT_EQ(home.outgoing.size(), 6);
    EXPECT_EQ(home.runner.ledger(), TokenLedger());
    EXPECT_EQ(home.runner.lastServed(), std::nullopt);
}

TEST(ChainRunner, KeepsPrivateThingsFromThoseWhoKeepRequests) {
    Home home;
    home.connectProvider("kilo", "nvidia/nemotron-3.5-lightning:free");
    home.connectProvider("ovh", "gpt-oss-20b");
    // Everyone but kilo fails, so kilo has to answer wherever it stands in the chain. A 500 brings
    // no rest, so the others are asked again in the second run.
    for (const QString &id : providers + QStringList("ovh"))
        home.setManners(id, {"500"});
    EXPECT_EQ(home.ask(), "kilo");
    UpperRequest request = home.request();
    request.privacy = Privacy::nobodyWhoLogs;
    home.outgoing.clear();
    // Having no answer is the right end here: a private request fails rather than fall back on
    // kilo.
    EXPECT_FALSE(runTask(home.runner.run(request)));
    EXPECT_FALSE(home.outgoing.join(' ').contains("kilo"));
}

TEST(ChainRunner, CountsWhatWasSentAndAnswered) {
    Home home;
    UpperRequest request = home.request();
    request.system = QString(2046, 'x');
    request.messages.last().images = {QString(4096, 'A')};
    home.setManners("groq", {"text+rest"});
    ASSERT_TRUE(runTask(home.runner.run(request)));
    // The size fits 2048 characters of text plus the picture as decoded from base64, 4096 × 3 / 4
    // = 3072 bytes, together 5120.
    EXPECT_TRUE(home.outgoing[0].endsWith(" · quick · free/groq/openai/gpt-oss-20b · 5 KB"));
    home.setManners("groq", {"answer"});
    ASSERT_TRUE(runTask(home.runner.run(request)));
    // The estimate takes four characters for a token and leaves the picture out: 2048 / 4 = 512
    // and 20 / 4 = 5.
    const BrainTarget groq{BrainTarget::Kind::free, "groq", "openai/gpt-oss-20b"};
    // 2048 characters and 20 back without a reported usage, then 100 and 10 tokens.
    EXPECT_EQ(home.runner.ledger().tokens(groq, home.clock.now().date()), 512 + 5 + 110);
    // The first runner is still alive, so the ledger must already be in its file when a run ends,
    // not just when the runner is destroyed.
    const ChainRunner afterRestart(home.services, home.health,
                                   home.folder.filePath("token-ledger.json"));
    EXPECT_EQ(afterRestart.ledger(), home.runner.ledger());
}

TEST(ChainRunner, AsksPaidBrainsFirstWhenTold) {
    Home home;
    UpperRequest request = home.request();
    request.bestFirst = true;
    // Starts as ready, so the blocked status checked below can only come from this run. The
    // request still succeeds, because the chain goes on after Claude's login error.
    home.health.setStatus({BrainTarget::Kind::claude}, {BrainStatus::State::ready});
    UserPrograms::install("claude", R"(echo '{"type":"result","is_error":true,"result":"login"}')");
    EXPECT_TRUE(runTask(home.runner.run(request)));
    EXPECT_TRUE(home.outgoing[0].contains("claude/"));
    EXPECT_EQ(home.health.statuses().claude, (BrainStatus{BrainStatus::State::blocked, "login"}));
    UserPrograms::remove("claude");
}
