#include "ui/pet/pet_dust.h"

#include <gtest/gtest.h>

#include "base/enum_names.h"
#include "ui/pet/pet_choreography.h"
#include "ui/pet/pet_stage_frame.h"

using namespace vebo;

namespace {

const PetSpace space{.halfWidth = 95, .height = 32, .corner = 9};

auto spotsOf(const PetPose &pose, const PetSpace &in = space) {
    return PetDust::spots(PetTimeline({{0, pose}}), 0.7, in);
}

TEST(PetDust, EveryFormGrowsOutOfThePlainBall) {
    const auto ball = spotsOf({.y = 90});
    for (const DustForm form : enumValues<DustForm>) {
        const auto same = [&](double amount) {
            return std::ranges::equal(spotsOf({.y = 90, .form = form, .amount = amount}), ball, {},
                                      &PetDust::Spot::point, &PetDust::Spot::point);
        };
        EXPECT_TRUE(same(0)) << int(form);
        EXPECT_EQ(same(1), form == DustForm::orb) << int(form);
    }
}

TEST(PetDust, OnceThePetIsOutNoGrainLiesOnTheNotchOrAnObstacle) {
    PetSpace crowded = space;
    crowded.obstacles = {{-170, 0, 340, 22}, {-179, 0, 358, 10}};
    for (const auto &[x, y] : {std::pair{117., -15.}, {0., 54.}}) {
        for (const DustForm form : enumValues<DustForm>) {
            for (const PetDust::Spot &spot :
                 spotsOf({.x = x, .y = y, .size = 36, .form = form, .amount = 1}, crowded)) {
                EXPECT_GE(spot.point.y(), -30);
                EXPECT_FALSE(QRectF(-95, -32, 190, 32).contains(spot.point));
                for (const QRectF &obstacle : crowded.obstacles)
                    EXPECT_FALSE(obstacle.contains(spot.point)) << int(form);
            }
        }
    }
}

TEST(PetDust, AGrainLeavesTheNotchOnTheSideOfTheBody) {
    EXPECT_EQ(PetDust::clearance({90, -18}, {0, 40}, space), QPointF(90, 5));
    EXPECT_EQ(PetDust::clearance({88, -1}, {120, -15}, space), QPointF(99.5, -1));
    EXPECT_EQ(PetDust::clearance({120, -200}, {120, -15}, space), QPointF(120, -24));
}

TEST(PetDust, FastMovesLeaveATail) {
    const PetTimeline flight(
        {{0, {.x = 0, .y = 90, .trail = 0.35}}, {1, {.x = 300, .y = 90, .trail = 0.35}}});
    const auto spots = PetDust::spots(flight, 0.5, space);
    for (size_t index = 0; index < spots.size(); ++index)
        EXPECT_NEAR(spots[index].body.x(), 150 - 7 * PetDust::grains()[index].lag, 1e-6);
}

TEST(PetRing, SweepsPausesAndComesBack) {
    using enum PetRingKind;
    EXPECT_EQ(PetRing::light(alarm, 0).front().intensity, 0);
    EXPECT_NEAR(PetRing::light(alarm, 0.8).front().to, 0.5, 1e-9);
    EXPECT_LT(PetRing::light(alarm, 0.4).front().to, 0.3);
    EXPECT_GT(PetRing::light(alarm, 2.356 + 0.4).front().from, 0.7);
    EXPECT_TRUE(PetRing::light(finished, 4.7).empty());
    EXPECT_LT(PetRing::light(finished, 7.236 + 0.9).front().to, 0.3);

    const QPolygonF outline = PetRing::outline(space);
    EXPECT_EQ(outline.first(), QPointF(-96.6, -31));
    EXPECT_EQ(outline.last(), QPointF(96.6, -31));
    for (qsizetype index = 1; index < outline.size(); ++index)
        EXPECT_NEAR(QLineF(outline[index - 1], outline[index]).length(), 1.45, 0.16) << index;
}

/// The pixels that are drawn on.
QRect inkOf(const PetStageModel &stage, milliseconds time, double scale) {
    PetStageFrame frame;
    frame.compose(stage, time, scale);
    QImage image(PetStageModel::canvas * scale, QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(scale);
    image.fill(0);
    QPainter painter(&image);
    frame.paint(painter);
    QRect ink;
    for (int y = 0; y < 130 * scale; ++y)
        for (int x = int(280 * scale); x < 560 * scale; ++x)
            if (qAlpha(image.pixel(x, y)) > 8)
                ink |= QRect(int(x / scale), int(y / scale), 1, 1);
    EXPECT_TRUE(ink.isNull() || frame.area().toAlignedRect().contains(ink));
    return ink;
}

TEST(PetStageFrame, ThePetComesOutFromBehindTheNotch) {
    const PetCue cue{PetSceneKind::weave};
    const PetStageModel stage{.scene = PetStageModel::Scene{cue, petTimeline(cue, space), space}};
    for (const double scale : {1., 1.5}) {
        EXPECT_TRUE(inkOf(stage, 0ms, scale).isNull());
        EXPECT_EQ(inkOf(stage, 100ms, scale).top(), 32);
        EXPECT_LE((inkOf(stage, 800ms, scale).center() - QPoint(420, 66)).manhattanLength(), 4);
    }
}

TEST(PetStageFrame, AStillRingCanBeSeen) {
    for (const PetRingKind kind : enumValues<PetRingKind>)
        EXPECT_TRUE(inkOf({.ring = kind, .ringIsStill = true}, 0ms, 1).contains(410, 33));
}

} // namespace
