/*
 * Plays the pet on its hand-moved clock and checks on the screen where PetStageWindow draws, and
 * that it has no view before and after. The pet, clock, model and screen come from PlayedPet, a
 * base class, so they exist before the window that refers to them.
 */
#include <gtest/gtest.h>
#include <QQmlEngine>

#include "model/state/everyday_state.h"
#include "model/state/voice_state.h"
#include "testing/desktop_user.h"
#include "testing/run_task.h"
#include "ui/pet/pet_stage_window.h"
#include "ui/tests/played_pet.h"

using namespace vebo;

namespace {

struct PetStageWindowTest : testing::Test, PlayedPet {
    DesktopUser user;
    QQmlEngine engine;
    Overlays overlays{engine};
    PetStageWindow window{pet, clock, overlays};

    bool isDrawnAt(QPoint pixel) { return user.colorAt(pixel) != DesktopUser::ownColor; }
};

TEST_F(PetStageWindowTest, ThePetLetsClicksThroughAndLeavesNothingBehind) {
    EXPECT_FALSE(window.view());
    send(PetEventKind::waiting);
    pass(2s);
    constexpr QPoint face(720, 104);
    ASSERT_TRUE(waitUntil([&] { return isDrawnAt(face); }));
    user.click(face);
    EXPECT_EQ(user.received(), QStringList{"click"});
    // The face goes first and the view a little later, hence the second step of 300 ms.
    pass(1800ms);
    EXPECT_TRUE(waitUntil([&] { return !isDrawnAt(face); }));
    pass(300ms);
    EXPECT_FALSE(window.view());
}

TEST_F(PetStageWindowTest, TheRingFollowsTheNotchToAnotherScreen) {
    reducesMotion = true;
    model.everyday().setAlarmRinging(true);
    model.voice().setUserAway(true);
    EXPECT_TRUE(waitUntil([&] { return isDrawnAt({715, 33}); }));
    // The ring is looked for 5 points left of the middle: 1440 / 2 - 5 = 715 before, 1000 / 2 - 5
    // = 495 now.
    screen.setWidth(1000);
    pet.relayout();
    EXPECT_TRUE(waitUntil([&] { return isDrawnAt({495, 33}) && !isDrawnAt({715, 33}); }));
}

} // namespace
