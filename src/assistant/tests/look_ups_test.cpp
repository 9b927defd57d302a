/*
 * Checks that a look-up over the network shows as thinking while it is pending, and that "stop"
 * ends it without a spoken word. The local server counts its requests and leaves them unanswered,
 * so that a look-up can't end before the test stops it.
 */
#include "assistant/tests/assistant_fixture.h"
#include "model/state/voice_state.h"
#include "testing/http_server.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// The weather and the catalogue of songs are asked, and never answer.
struct LookUpsTest : AssistantTest {
    int asked = 0;
    HttpServer server{[this](const QByteArray &, QTcpSocket &) { ++asked; }};

    LookUpsTest() {
        qputenv("VEBO_WEATHER", server.url({}).toEncoded());
        music = {.folder = VeboFiles::path("no-music"), .catalog = server.url("/songs")};
        restart();
    }
    ~LookUpsTest() override { qunsetenv("VEBO_WEATHER"); }
};

TEST_F(LookUpsTest, AreSeenAndEndWithStop) {
    for (const char *request : {"weather in Paris", "play blue moon by nobody"}) {
        SCOPED_TRACE(request);
        asked = 0;
        voice->asked.clear();
        assistant->handleUtterance(request);
        ASSERT_TRUE(waitUntil([&] { return asked == 1; }));
        clock.advance(300ms);
        EXPECT_TRUE(model.voice().isThinking());
        assistant->handleUtterance("stop");
        EXPECT_TRUE(waitUntil([&] { return !model.voice().isThinking(); }));
        // Ten more seconds give a cancelled look-up the chance to speak late, and nothing may
        // come.
        clock.advance(10s);
        EXPECT_TRUE(voice->asked.empty());
    }
}

} // namespace
