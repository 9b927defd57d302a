/*
 * Tests VeboBrain on top of a ServedModel, with a fake Ollama server and a clock that is moved by
 * hand. A question goes from the brain through ServedModel and LocalBrain to the server, which
 * logs it and answers by its scripted manners.
 */
#include "brains/local/served_model.h"

#include "brains/local/local_brain.h"
#include "brains/router/vebo_brain.h"
#include "model/settings.h"
#include "testing/fake_ollama.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

struct Home {
    ManualClock clock;
    FakeOllama server;
    LocalBrain local{clock, server.address()};
    ServedModel model{local};
    VeboBrain brain{model, clock, "/nonexistent/brain.json"};

    Home() {
        Settings::shared().setLocaleID("en-US");
        runTask(local.prepare("PROJECTS"));
        // Preparing may ask the server too; with the log emptied, questions[0] is the first
        // question of the test itself.
        server.questions.clear();
    }
};

} // namespace

TEST(ServedModel, DecidesInTheFormOfTheSchema) {
    Home home;
    home.server.manners = {R"(say {"action": "clarify", "speech": |say "Which one?"})"};
    const auto decision = runTask(home.brain.decide("Fix it", {.now = home.clock.now()}));
    ASSERT_TRUE(decision);
    EXPECT_EQ(decision->action, BrainDecision::Action::clarify);
    EXPECT_EQ(decision->speech, "Which one?");
    const QJsonValue schema = home.server.questions[0]["format"];
    EXPECT_EQ(schema["type"], "object");
    EXPECT_EQ(schema["properties"]["speech"]["type"], "string");
    // The conversation's own prompt is read again.
    EXPECT_TRUE(waitUntil([&] { return home.server.questions.size() == 2; }));
}

TEST(ServedModel, IsLeftAloneOnceItWasTooSlow) {
    Home home;
    home.server.manners = {"wait"};
    // The patience runs out while the server is still waiting, without a real delay. The next call
    // gets nothing although the server would answer, and 2 minutes later the model is asked again.
    home.server.onWait = [&] { home.clock.advance(VeboBrain::patience); };
    const NarrationEvent event{.text = "All tests pass."};
    EXPECT_EQ(runTask(home.brain.narrate(event)), std::nullopt);
    home.server.manners = {"say Done."};
    EXPECT_EQ(runTask(home.brain.narrate(event)), std::nullopt);
    home.clock.advance(2min);
    EXPECT_EQ(runTask(home.brain.narrate(event)), "Done.");
}
