#include "assistant/tests/assistant_fixture.h"
#include "model/notch/notch.h"
#include "model/state/stealth_state.h"
#include "platform/fake/played_wayland.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

using Desktops = AssistantTest;

TEST_F(Desktops, ABandAndASilenceWaitWhileTheUserTypes) {
    model.notch().open(NotchPage::reply);
    assistant->services().announcer.write("The pasta is done.");
    assistant->handleUtterance("");
    clock.advance(1min);
    EXPECT_TRUE(model.notch().takesTyping());

    assistant->skipReply();
    EXPECT_EQ(model.notch().phase(), NotchPhase::band);
}

TEST_F(Desktops, OnWaylandVeboSaysOnceWhatDoesNotWorkAndNamesNoDeadKey) {
    const PlayedWayland wayland;
    restart();
    ASSERT_TRUE(waitUntil([&] {
        clock.advance(1s);
        return model.stealth().band().has_value();
    }));
    EXPECT_TRUE(model.stealth().band()->answer.endsWith("Settings → General."));
    EXPECT_EQ(said("smetti di ascoltare"), "Mic off. Tap the notch when you need me.");
    Settings::shared().setWakeWordEnabled(true);
    EXPECT_TRUE(QFile::exists(VeboFiles::path("told-of-wayland")));
}

} // namespace
