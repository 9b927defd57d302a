#include "ui/buddy/figure.h"

#include <gtest/gtest.h>

namespace vebo::Figures {
namespace {

TEST(Figures, AnArrowBowsAndKeepsClearOfItsMarks) {
    const Figure figure = arrow({{80, 80, 40, 40}}, {{430, 83, 140, 34}, false});
    ASSERT_EQ(figure.lines.size(), 2);
    const QRectF shaft = figure.lines[0].points.boundingRect();
    EXPECT_NEAR(shaft.bottom(), 100 + 0.11 * 400, 0.01);
    EXPECT_NEAR(shaft.left(), 126, 5);
    EXPECT_LT(shaft.right(), 440);
    EXPECT_EQ(figure.lines[1].points.first(), figure.lines[0].points.last());
    EXPECT_TRUE(arrow({{0, 0, 40, 40}}, {{20, 0, 40, 40}}).lines.isEmpty());
}

TEST(Figures, ALineIsTrimmedByItsLength) {
    const QPolygonF corner({{0, 0}, {10, 0}, {10, 0}, {10, 30}});
    EXPECT_EQ(trimmed(corner, 0.5).last(), QPointF(10, 10));
    EXPECT_EQ(trimmed(corner, 0).size(), 1);
}

} // namespace
} // namespace vebo::Figures
