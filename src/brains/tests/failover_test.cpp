/*
 * Checks how a request passes from brain to brain until one answers. Each Home is built from a
 * short text that says which brains exist, how each behaves and what the user wishes; the online
 * ones are played by a local provider and claude by a shell script. The method ask runs the
 * request and sums up who was asked and how much the user heard. Health and the brain that
 * answered last are kept between two calls on one Home, which is why the chains ask twice.
 */
#include "brains/tests/online_home.h"
#include "testing/user_programs.h"

using namespace vebo;

namespace {

/// What stands for the `claude` and `codex` programs.
QByteArray script(const QString &manner) {
    // One finished sentence in the form of the program's stream. For "half" the script then exits
    // with an error, so the text comes without a result.
    const QByteArray text = R"(echo '{"type":"assistant","message":{"content":)"
                            R"([{"type":"text","text":"All good. "}]}}';)";
    const QMap<QString, QByteArray> scripts{
        {"answer", R"(echo '{"type":"result","result":"All good. Perché no?"}')"},
        {"login", R"(echo '{"type":"result","is_error":true,"result":"Please run /login"}')"},
        {"mute", "exit 0"},
        {"half", text + "exit 1"},
    };
    return scripts[manner];
}

struct Home : OnlineHome {
    QStringList asked, heard;
    UpperRequest request{.messages = {{.content = "hi"}},
                         .onSentence = [this](const QString &sentence) { heard += sentence; }};

    /// "pro groq=429 claude=answer": wishes, and how each brain behaves.
    explicit Home(const QString &setup) {
        // Notes each brain at the moment it is asked, in order, including those that fail.
        runner.onTarget = [this](const BrainTarget &target) { asked += target.providerKey(); };
        // A silent brain costs no real time: the clock jumps by ten seconds and the time limit is
        // over.
        provider.onStall = [this] { clock.advance(10s); };
        // The order of the words doesn't decide who is asked first. "gemini=answer,500" gives the
        // manners of two successive requests: an answer, then an error 500.
        for (const QString &word : setup.split(' ')) {
            const QString id = word.section('=', 0, 0), manner = word.section('=', 1);
            if (id == "pro") {
                settings.setBrainMode(BrainMode::pro);
            } else if (id == "private") {
                request.privacy = Privacy::nobodyWhoLogs;
            } else if (id == "paid") {
                request.bestFirst = true;
            } else if (id == "claude") {
                UserPrograms::install(id, script(manner));
                health.setStatus({BrainTarget::Kind::claude}, {BrainStatus::State::ready});
            } else {
                connectProvider(id, ProviderCatalog::entry(id)->lanes[Lane::quick].fallback);
                setManners(id, manner.split(','));
            }
        }
    }
    // The program lies outside this object, so without this the next Home would find a claude that
    // its setup doesn't name.
    ~Home() { UserPrograms::remove("claude"); }

    /// Who was asked, and whether the user heard the "whole" answer, a "part" or "nothing".
    std::string ask() {
        // Only the notes are cleared. What the runner has learned about the brains must stay for
        // the second request.
        asked.clear();
        heard.clear();
        const auto answer = runTask(runner.run(request));
        const bool isAnswered = answer && answer->end == AnswerEnd::whole;
        const QString all = heard.join(' ');
        // Holds in both directions: a whole answer was heard in full, and the full text was never
        // heard from an answer that failed. A piece of a failed brain before the answer of the
        // next would show here.
        EXPECT_EQ(isAnswered, all == "All good. Perché no?") << qPrintable(all);
        // Sentences that were heard without a whole answer make a "part".
        const char *outcome = isAnswered ? ": whole" : all.isEmpty() ? ": nothing" : ": part";
        return (asked.join(' ') + outcome).toStdString();
    }
};

} // namespace

// The same request twice in a row: whoever has just failed isn't always asked again.
TEST(Failover, EndsInOneWholeAnswerOrNone) {
    const struct {
        // Expected are the brains in the order asked, then the outcome. In "groq=500
        // gemini=answer,500 zai=answer" groq fails and gemini answers; gemini therefore leads the
        // second request, fails, and groq and zai follow. After 401, 404 or 429 a brain is left
        // out next time, after 400, 403 or 429:0 it isn't. Once a sentence has been heard nobody
        // else is asked: "text+half+cut" ends in a part, while "half+cut" lets the next brain
        // begin.
        const char *setup, *first, *second;
    } chains[] = {
        // Free brains by their order, then the one that answered last
        {"groq=answer gemini=answer", "groq: whole", "groq: whole"},
        {"zai=answer gemini=answer groq=500", "groq gemini: whole", "gemini: whole"},
        {"groq=500 gemini=500 zai=answer", "groq gemini zai: whole", "zai: whole"},
        {"groq=500 gemini=answer,500 zai=answer", "groq gemini: whole", "gemini groq zai: whole"},
        {"groq=answer,500 gemini=500,answer", "groq: whole", "groq gemini: nothing"},
        {"kilo=429 ovh=answer", "kilo ovh: whole", "ovh: whole"},
        // Those that must rest, and those that need not
        {"groq=401 gemini=401", "groq gemini: nothing", ": nothing"},
        {"groq=403 gemini=500", "groq gemini: nothing", "groq gemini: nothing"},
        {"groq=404 gemini=500", "groq gemini: nothing", "gemini: nothing"},
        {"groq=429 gemini=429:30", "groq gemini: nothing", ": nothing"},
        {"groq=429:0 gemini=402", "groq gemini: nothing", "groq gemini: nothing"},
        {"groq=400 gemini=422 zai=413", "groq gemini zai: nothing", "groq gemini zai: nothing"},
        {"groq=stall gemini=answer", "groq gemini: whole", "gemini: whole"},
        {"groq=stall gemini=stall", "groq gemini: nothing", "groq: nothing"},
        {"groq=stall gemini=stall zai=500 claude=answer", "groq gemini zai claude: whole",
         "groq gemini zai claude: whole"},
        {"groq=500,answer gemini=500", "groq gemini: nothing", "groq: whole"},
        // Faults within the answer
        {"groq=usage gemini=error zai=answer", "groq gemini zai: whole", "zai: whole"},
        {"groq=redirect gemini=cut zai=answer", "groq gemini zai: whole", "zai: whole"},
        {"groq=half+cut gemini=half+stall zai=answer", "groq gemini zai: whole", "zai: whole"},
        {"groq=text+half+cut gemini=answer", "groq: part", "groq: part"},
        {"groq=500 gemini=text+half+error zai=answer", "groq gemini: part", "groq gemini: part"},
        {"groq=text+half+error,answer gemini=answer", "groq: part", "groq: whole"},
        // Who may be asked at all
        {"private kilo=answer", ": nothing", ": nothing"},
        {"private kilo=answer openrouter=answer ovh=answer", "ovh: whole", "ovh: whole"},
        {"cloudflare=answer zai=answer", "zai: whole", "zai: whole"}, // its key has no account
        {"paid groq=answer", "groq: whole", "groq: whole"},
        {"paid groq=answer claude=answer", "claude: whole", "claude: whole"},
        // Paid brains last, or first
        {"claude=answer groq=answer", "groq: whole", "groq: whole"},
        {"claude=answer groq=500", "groq claude: whole", "groq claude: whole"},
        {"pro claude=answer groq=answer", "claude: whole", "claude: whole"},
        {"pro claude=mute groq=answer", "claude groq: whole", "claude groq: whole"},
        {"pro claude=login groq=answer", "claude groq: whole", "groq: whole"},
        {"pro claude=half groq=answer", "claude groq: whole", "claude groq: whole"},
    };
    for (const auto &[setup, first, second] : chains) {
        // A new Home for each chain, so that no brain rests because of an earlier one.
        Home home(setup);
        EXPECT_EQ(home.ask(), first) << setup;
        EXPECT_EQ(home.ask(), second) << setup << ", once more";
    }
}

TEST(Failover, WaitsForALateBeginningWhereThatIsWanted) {
    Home home("groq=stall,answer");
    EXPECT_EQ(home.ask(), "groq: nothing"); // so it is known to be silent
    home.request.timeout = 60s;
    home.request.mayBeginLate = true;
    // The answer begins after 59 seconds, one less than the timeout that the request now allows.
    home.provider.onRequest = [&](const auto &, const QString &) { home.clock.advance(59s); };
    EXPECT_EQ(home.ask(), "groq: whole");
}

TEST(Failover, EndsWhenTheUserStops) {
    Home home("groq=500 gemini=stall zai=answer");
    // The home is a parameter and not a capture, because a coroutine keeps its parameters in its
    // own frame.
    const auto ask = [](Home &home) -> Task<> { co_await home.runner.run(home.request); };
    TaskSlot slot;
    // Replaces the jump of the clock, so that the silence ends by the user's stop and not by the
    // time limit.
    home.provider.onStall = [&] { slot.stop(); };
    for (int times = 0; times < 5; ++times) {
        home.asked.clear();
        slot.start(ask(home));
        ASSERT_TRUE(waitUntil([&] { return !slot.isRunning(); }));
        home.clock.advance(10s);
        // A stop isn't a failure that passes the request on: zai would answer but isn't asked.
        EXPECT_EQ(home.asked, QStringList({"groq", "gemini"}));
    }
    // Five failures are too many, but the second brain has never failed.
    home.provider.onStall = nullptr;
    // Groq, which would come first, is now left out, and gemini is asked at once.
    home.setManners("gemini", {"answer"});
    EXPECT_EQ(home.ask(), "gemini: whole");
}
