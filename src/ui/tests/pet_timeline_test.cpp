/*
 * Checks the pet's motion as plain data, without showing anything. A scene request and a PetSpace
 * go into petTimeline, and the resulting timeline is sampled at chosen times. The first tests
 * judge whole scenes by where the pet is and looks; the later ones build small timelines by hand
 * to pin down what happens between, before and after keys, and ask a PetSpace which poses it
 * blocks.
 */
#include <gtest/gtest.h>

#include "base/enum_names.h"
#include "ui/pet/pet_choreography.h"

using namespace vebo;

namespace {

// The tests count x from the middle of the notch and y downwards from its lower edge, so a
// negative y is up beside or behind it.
const PetSpace space{.halfWidth = 95, .height = 32, .corner = 9};

bool isHidden(const PetPose &pose) {
    // The whole circle has to be covered, not just its centre: a pet of size 20 is hidden from y =
    // -10 upwards and only while x stays within 85 of the middle.
    const double radius = pose.size / 2;
    return pose.y <= -radius && std::abs(pose.x) <= space.halfWidth - radius;
}

TEST(PetChoreography, EverySceneEndsOutOfSight) {
    for (const PetSceneKind kind : enumValues<PetSceneKind>) {
        for (const double side : {-1., 0., 1.}) {
            const PetTimeline scene = petTimeline({.kind = kind, .side = side}, space);
            const std::string name = enumName(kind).toStdString();
            // Two keys may share a time, which makes a jump; going back in time is what fails
            // here.
            EXPECT_TRUE(std::ranges::is_sorted(scene.keys(), {}, &PetKey::time)) << name;
            // One kind starts in view, because its pet is already outside when the scene begins.
            EXPECT_EQ(isHidden(scene.pose(0)), kind != PetSceneKind::leftBehind) << name;
            EXPECT_FALSE(isHidden(scene.pose(1.2))) << name;
            EXPECT_TRUE(isHidden(scene.pose(scene.duration()))) << name;
        }
    }
}

TEST(PetChoreography, BesideTheNotchThereIsLessRoom) {
    const PetPose below = petTimeline({.kind = PetSceneKind::knock}, space).pose(2);
    EXPECT_EQ(QPointF(below.x, below.y), QPointF(0, 72));
    EXPECT_EQ(below.size, 62);
    EXPECT_EQ(below.look, QPointF(0, -1));
    const PetPose beside = petTimeline({.kind = PetSceneKind::knock, .side = 1}, space).pose(2);
    // At size 44 the radius is 22, so x = 95 + 22 puts the pet's edge exactly at the end of the
    // notch.
    EXPECT_EQ(QPointF(beside.x, beside.y), QPointF(117, -8.6));
    EXPECT_EQ(beside.size, 44);
    EXPECT_EQ(beside.look, QPointF(-1, -0.2));
}

TEST(PetChoreography, TheOneLeftBehindReturnsToTheNearerEnd) {
    const auto lastX = [](std::optional<QPointF> from) {
        const PetTimeline scene =
            petTimeline({.kind = PetSceneKind::leftBehind, .from = from}, space);
        return scene.pose(scene.duration()).x;
    };
    // With no starting point the pet leaves to the left. From x = -1 it also goes left, while the
    // exact middle counts as right.
    EXPECT_LT(lastX({}), 0);
    EXPECT_LT(lastX(QPointF(-1, 40)), 0);
    EXPECT_GT(lastX(QPointF(0, 40)), 0);
}

TEST(PetTimeline, TravelsFromKeyToKey) {
    // Times 1 to 4 leave room on both sides, where the first and the last pose are held. The two
    // keys at time 3 make x jump from 20 to 30.
    const PetTimeline scene({
        {.time = 1, .pose = {.x = 0, .mood = MascotMood::done}},
        {.time = 2, .pose = {.x = 10, .form = DustForm::disk, .amount = 1}, .arc = 6},
        {.time = 3, .pose = {.x = 20}},
        {.time = 3, .pose = {.x = 30}},
        {.time = 4, .pose = {.x = 40}, .ease = PetEase::overshoot},
    });
    EXPECT_EQ(scene.pose(0), scene.keys().front().pose);
    EXPECT_EQ(scene.pose(9), scene.keys().back().pose);

    const PetPose middle = scene.pose(1.5);
    EXPECT_DOUBLE_EQ(middle.x, 5);
    // Both keys have y = 0, so the 6 comes from the arc alone, which is at its full height
    // halfway.
    EXPECT_DOUBLE_EQ(middle.y, 6);
    EXPECT_EQ(middle.mood, MascotMood::done);
    EXPECT_EQ(middle.form, DustForm::disk) << "a plain ball takes the coming form at once";
    EXPECT_EQ(scene.pose(2.5).form, DustForm::disk);

    EXPECT_NEAR(scene.pose(2.999).x, 20, 0.1);
    EXPECT_DOUBLE_EQ(scene.pose(3).x, 30) << "the later of two keys at once";
    // Overshoot carries x past its goal of 40 before the key's time has come.
    EXPECT_GT(scene.pose(3.5).x, 40);
}

TEST(PetTimeline, TurnsWithItsSpin) {
    const PetTimeline scene(
        {{.time = 0, .pose = {.spin = 0.35}}, {.time = 2, .pose = {.spin = 0.35}}}, 5);
    // The second constructor argument is the turn at time 0. From there spin adds 0.35 per unit of
    // time, also before the first key and after the last: 4.65 at -1 and 15.5 at 30.
    EXPECT_DOUBLE_EQ(scene.turn(0), 5);
    for (const double time : {-1., 0.508, 1., 30.})
        EXPECT_NEAR(scene.turn(time), 5 + 0.35 * time, 1e-9) << time;
}

TEST(PetSpace, KeepsThePetOffTheNotchAndItsNeighbours) {
    PetSpace crowded = space;
    crowded.obstacles = {QRectF(-20, 60, 40, 20)};
    const PetSpace wide{.halfWidth = 200, .height = 32, .corner = 9};
    const auto blocks = [&](double x, double y) {
        return crowded.blocks({.x = x, .y = y, .size = 20});
    };
    EXPECT_FALSE(blocks(95, 0)) << "inside the notch";
    // A pet of size 20 reaches 10 from its centre, and an overlap of up to about 2 is let through:
    // 7.9 below the edge blocks, 8.1 does not.
    EXPECT_TRUE(blocks(0, 7.9)) << "on its lower edge";
    EXPECT_FALSE(blocks(0, 8.1));
    EXPECT_TRUE(blocks(102, -10)) << "on its end";
    EXPECT_TRUE(blocks(0, 70)) << "in an obstacle";
    // The same pose that blocked at the end of the narrow notch passes once the wide space is
    // given too, since x = 102 lies well within its 200.
    EXPECT_FALSE(crowded.blocks({.x = 102, .y = -10, .size = 20}, &wide));
}

} // namespace
