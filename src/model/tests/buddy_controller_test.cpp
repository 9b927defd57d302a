#include "model/buddy/buddy_controller.h"

#include <gtest/gtest.h>

#include "testing/manual_clock.h"

namespace vebo {
namespace {

using Phase = BuddyModel::Phase;
using Circle = BuddyController::Circle;

struct BuddyControllerTest : testing::Test {
    ManualClock clock;
    BuddyController buddy{clock,
                          {.notch = [] { return NotchGeometry::on({0, 0, 1512, 1117}, 0, {}); },
                           .pointer = [] { return QPointF(100, 100); }}};
    BuddyModel &model = buddy.model();
};

TEST(Flight, TakesItsTimeAndNeverRisesAboveItsEnds) {
    EXPECT_EQ(Flight::arc({}, {}).duration(), 400ms);
    EXPECT_EQ(Flight::arc({}, {700, 0}).duration(), 500ms);
    EXPECT_EQ(Flight::arc({}, {2000, 0}).duration(), 1s);
    EXPECT_EQ(Flight::arc({0, 500}, {1400, 500}).position(500ms), QPointF(700, 500));
    const Flight down = Flight::arc({0, 1120}, {840, 0});
    EXPECT_EQ(down.position(500ms), QPointF(420, 670));
    EXPECT_EQ(down.scale(500ms), 1.25);
    EXPECT_EQ(down.position(3s), QPointF(840, 0));
    EXPECT_EQ(down.scale(3s), 1);
}

TEST_F(BuddyControllerTest, ComesOutOfTheNotchAndTrailsThePointer) {
    buddy.appear(Phase::listening);
    EXPECT_EQ(model.position(), QPointF(756, 1111));
    EXPECT_EQ(model.squash(), 1.6);
    clock.advance(160ms);
    EXPECT_EQ(model.squash(), 1);
    for (int frame = 0; frame < 60; ++frame)
        buddy.advance();
    EXPECT_EQ(model.position().toPoint(), QPoint(116, 82));
}

TEST_F(BuddyControllerTest, PointsAndGoesHomeWithoutAView) {
    buddy.point({.point = {400, 300}, .label = "Sa👍🏽ve"}, Circle::yes);
    EXPECT_EQ(model.phase(), Phase::flying);
    EXPECT_FALSE(model.ring());
    clock.advance(Flight::arc({756, 1111}, {410, 288}).duration() + 3 * 35ms);
    EXPECT_EQ(model.position(), QPointF(410, 288));
    EXPECT_EQ(model.ring(), QRectF(378, 278, 44, 44));
    EXPECT_EQ(model.label(), "Sa👍🏽");

    buddy.finish(1s);
    clock.advance(1299ms);
    EXPECT_EQ(model.phase(), Phase::pointing);
    EXPECT_FALSE(model.ring());
    clock.advance(1s);
    EXPECT_FALSE(model.isSeen());
    EXPECT_EQ(model.position(), QPointF(756, 1111));
}

TEST_F(BuddyControllerTest, NewWorkKeepsItOutAndEndsTheOldPointing) {
    for (const milliseconds moment : {100ms, 900ms, 1500ms, 1900ms}) { // up to the way home
        buddy.point({.point = {400, 300}, .label = "Save"}, Circle::yes);
        buddy.finish(1s);
        clock.advance(moment);
        buddy.appear();
        clock.advance(10s);
        EXPECT_EQ(model.phase(), Phase::thinking) << moment.count();
        EXPECT_FALSE(model.ring());
        EXPECT_EQ(model.label(), "");
        EXPECT_EQ(model.squash(), 1);
    }
}

TEST_F(BuddyControllerTest, MarksFitTheirAction) {
    const QRectF ring(100, 100, 50, 20);
    const std::pair<BuddyStop, QRectF> cases[] = {
        {{{500, 300}, {}, {}, StepAction::type}, {430, 283, 140, 34}},
        {{{500, 300}, {}, {}, StepAction::scroll}, {476, 276, 48, 48}},
        {{{}, ring, {}, StepAction::click}, {92, 92, 66, 36}},
        {{{}, ring, {}, StepAction::look}, {90, 92, 70, 36}},
    };
    for (const auto &[stop, area] : cases) {
        buddy.addMark(1, stop);
        ASSERT_EQ(model.marks().size(), 1) << "a step that is shown again has one mark";
        EXPECT_EQ(model.marks().last().ring, area);
    }
}

TEST_F(BuddyControllerTest, ANewMarkKeepsThoseThatWereToGo) {
    buddy.addMark(1, {});
    buddy.clearMarks(45s);
    buddy.addMark(2, {});
    clock.advance(60s);
    EXPECT_EQ(model.marks().size(), 2);
    buddy.clearMarks(45s);
    clock.advance(45s);
    EXPECT_FALSE(model.isSeen());
}

TEST_F(BuddyControllerTest, EachRippleHasItsOwnTime) {
    buddy.tap({5, 5});
    clock.advance(300ms);
    buddy.tap({5, 5});
    clock.advance(400ms);
    EXPECT_EQ(model.taps().size(), 1);
    clock.advance(300ms);
    EXPECT_FALSE(model.isSeen());
}

} // namespace
} // namespace vebo
