#include "assistant/tests/local_turns_fixture.h"
#include "model/state/everyday_state.h"
#include "model/state/voice_state.h"
#include "testing/desktop_user.h"

using namespace vebo;

TEST_F(LocalTurnsTest, EscapeInAnotherProgramEndsAnAnswerBetweenTwoSentences) {
    DesktopUser user;
    ask("why is the sky blue", {"say Air scatters light. Blue|wait|say  most of all."});
    ASSERT_TRUE(says("Air scatters light."));
    ASSERT_TRUE(waitUntil([&] {
        voice->endLine();
        return waits && !model.voice().speechCaption();
    }));
    user.press({"Escape"});
    EXPECT_TRUE(waitUntil([&] { return modelServer.open() == 0; }));
    EXPECT_FALSE(user.received().contains("Escape"));

    user.press({"Escape"}); // with nothing to stop, it is theirs again
    EXPECT_TRUE(waitUntil([&] { return user.received().contains("Escape"); }));
}

TEST_F(LocalTurnsTest, EscapeSilencesATimer) {
    DesktopUser user;
    assistant->handleUtterance("set a timer for one minute");
    clock.advance(1min);
    assistant->services().speaker.stop();
    ASSERT_TRUE(model.everyday().alarmRinging());
    user.press({"Escape"});
    EXPECT_TRUE(waitUntil([&] { return !model.everyday().alarmRinging(); }));
}
