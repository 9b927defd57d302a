#include "developer/self_tests/self_tests.h"

#include <gmock/gmock.h>
#include <QTemporaryDir>

#include "assistant/tests/assistant_fixture.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "testing/run_task.h"

using namespace vebo;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

struct SelfTestsTest : AssistantTest {
    QTemporaryDir folder;

    SelfTestsTest() {
        // Set before restart(), so that the model is there when the assistant starts anew.
        modelServer.models = {"qwen3.5:4b"};
        restart();
        EXPECT_TRUE(waitUntil([&] { return model.brains().brainReady(); }));
    }

    /// The report, once it holds its last words.
    std::string run(SelfTests::Test &test, const QString &value, const QString &file,
                    const QByteArray &lastWords, milliseconds wait = 4s) {
        const TaskSlot running(test(*assistant, value, folder.filePath("new")));
        clock.advance(wait);
        QByteArray report;
        EXPECT_TRUE(waitUntil([&] {
            // A file that can't be read yet counts as empty, so the wait goes on until the last
            // words are in it.
            report = VeboFiles::read(folder.filePath("new/" + file)).value_or(QByteArray());
            return report.contains(lastWords);
        }));
        EXPECT_TRUE(voice->asked.empty());
        EXPECT_EQ(desktop->takeNotes(), QStringList());
        EXPECT_TRUE(model.everyday().timers().isEmpty());
        return report.toStdString();
    }
};

// The sentences end at three different places: the rules turn 10 minutes into 600 seconds, the
// local model answers the second with its call, and the third goes on to the lane "quick".
TEST_F(SelfTestsTest, TheRoutingTestTellsEachWayAndGoesNone) {
    providers.setManners("*", {"answer"});
    modelServer.manners = {R"(call set_volume {"change": "down"})"};
    const std::string report =
        run(SelfTests::routes,
            "timer 10 minutes||abbassa un po' l'audio che è troppo alto|why is the sky blue",
            "route-test.txt", "sky blue\"", 8s);
    EXPECT_THAT(report, StartsWith("mode: saver\n\n• timer 10 minutes\n"
                                   "  rules: timer(seconds: 600)"));
    EXPECT_THAT(report,
                HasSubstr("\n  qwen easy: [set_volume {\"change\":\"down\"}] in 0 ms\n• why"));
    EXPECT_THAT(report, HasSubstr("\n  qwen: skipped (0 ms) → lane quick: free/"));
}

TEST_F(SelfTestsTest, TheProviderTestCallsOkOnlyWhatHasAnswered) {
    // All are refused but one host, so that a single report holds both outcomes.
    providers.setManners("*", {"429"});
    providers.setManners("api.kilo.ai", {"answer"});
    const std::string report = run(SelfTests::providers, {}, "provider-test.txt", "\nlong ");
    EXPECT_THAT(report, StartsWith("claude: "));
    EXPECT_THAT(report, HasSubstr(": ok “All good. Perché no?” 0 ms\n"));
    EXPECT_THAT(report, HasSubstr(": http 429\n"));
}

TEST_F(SelfTestsTest, TheBrainTestGradesEachAnswerAndForgetsThem) {
    // The last manner serves all later questions, so most of the 32 get a timer of 900 seconds and
    // fail. The 500 shows up as "nil (fallback)".
    modelServer.manners = {"say Le tre.", R"(call calculate {"expression": "18%*240"})", "500",
                           R"(call timer {"action": "start", "seconds": 900})"};
    const std::string report = run(SelfTests::localBrain, {}, "brain-test.txt", "score");
    EXPECT_THAT(report, HasSubstr("\nscore: 4/32\n\nPASS [0 ms] che ore sono?  → expected speech\n"
                                  "  says:    Le tre.\n  actions: \n\nPASS"));
    EXPECT_THAT(report, HasSubstr("  actions: calculate {\"expression\":\"18%*240\"}\n\nFAIL"));
    EXPECT_THAT(report, HasSubstr("  actions: nil (fallback)\n"));
    EXPECT_FALSE(assistant->services().brains.local.isInConversation());
}

} // namespace
