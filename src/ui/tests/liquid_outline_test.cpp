/*
 * Traces the notch's outline for a given layout and measures the path: how far it reaches to the
 * right, how many separate rings it has and whether single points lie inside. The middle of the
 * notch is at x = 0 and the screen's edge at y = 0, so a body 200 wide has its sides at -100 and
 * 100.
 */
#include "ui/panel/liquid_outline.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

constexpr double tolerance = 0.15; // points

const NotchLayout plainBody{.bodySize = {200, 40}, .bottomRadius = 14};

QPainterPath trace(const NotchLayout &layout) {
    return LiquidOutline().trace(layout);
}

/// How far the shape reaches to the right on a line below the screen's edge.
double reachAt(const QPainterPath &outline, double y) {
    // Walks outwards in steps of 0.05 to the first point outside, so the answer is at most about
    // one step too far, well within the tolerance. It stops at the first gap: a wing that stands
    // apart is not counted.
    double x = 0;
    while (outline.contains(QPointF(x, y)))
        x += 0.05;
    return x;
}

int ringCount(const QPainterPath &outline) {
    return int(outline.toSubpathPolygons().size());
}

TEST(LiquidOutline, IsARoundedRectangleWhenOnlyTheBodyShows) {
    const QPainterPath outline = trace(plainBody);
    EXPECT_EQ(ringCount(outline), 1);
    EXPECT_NEAR(reachAt(outline, 0.5), 100, tolerance);
    EXPECT_NEAR(reachAt(outline, 15), 100, tolerance);
    EXPECT_NEAR(outline.boundingRect().bottom(), 40, tolerance);
    // The corner's circle has its centre at (86, 26) and a radius of 14. This point is 11 away
    // both ways, about 15.6 in all, and so outside.
    EXPECT_FALSE(outline.contains(QPointF(97, 37))) << "the corner is round";
}

TEST(LiquidOutline, DrawsTheTopOutIntoShoulders) {
    NotchLayout layout = plainBody;
    layout.shoulders = 12;
    const QPainterPath outline = trace(layout);
    EXPECT_GT(reachAt(outline, 0.5), 102);
    // The shoulders widen the top only; 15 points down, the side is back where it was.
    EXPECT_NEAR(reachAt(outline, 15), 100, tolerance);
}

TEST(LiquidOutline, WingsMeltIntoTheBodyWhenTheyComeClose) {
    NotchLayout layout = plainBody;
    layout.wingSize = {36, 32};
    // The spread goes to the wing's middle: 160 - 36 / 2 = 142, which is 42 beyond the body's side
    // at 100.
    layout.wingSpread = 160; // 42 points from the body
    const QPainterPath apart = trace(layout);
    // The body and one wing on each side.
    EXPECT_EQ(ringCount(apart), 3);
    EXPECT_FALSE(apart.contains(QPointF(120, 16)));

    layout.wingSpread = 121; // 3 points: what lies between is filled
    const QPainterPath together = trace(layout);
    EXPECT_EQ(ringCount(together), 1);
    // The middle of the gap from 100 to 103, at half the wing's height.
    EXPECT_TRUE(together.contains(QPointF(101.5, 16)));
}

TEST(LiquidOutline, ATallBodyHasTheSameCornersAsALowOne) {
    NotchLayout layout = plainBody;
    layout.bodySize.setHeight(150.25);
    const QPainterPath low = trace(layout);
    layout.bodySize.setHeight(500.25);
    const QPainterPath tall = trace(layout);
    EXPECT_NEAR(tall.boundingRect().bottom(), 500.25, tolerance);
    EXPECT_NEAR(reachAt(tall, 300), 100, tolerance);
    // Both are measured up from their own bottom, so the corners are compared and not the heights.
    for (const double fromBottom : {1., 4., 9., 20.})
        EXPECT_NEAR(reachAt(tall, 500.25 - fromBottom), reachAt(low, 150.25 - fromBottom), 0.1);
}

} // namespace
