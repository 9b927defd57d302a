/*
 * Checks the drawn figures by geometry and by pixels: the arrow between two marks from the end
 * points of its pieces, the line from the tiles that FigureTiles paints it on.
 */
#include "ui/buddy/figure.h"

#include <gtest/gtest.h>

#include "ui/buddy/figure_tiles.h"

namespace vebo {
namespace {

TEST(Figures, AnArrowBowsAndKeepsClearOfItsMarks) {
    QPolygonF points;
    for (const Figure::Piece &piece :
         Figures::arrow({{80, 80, 40, 40}}, {{430, 83, 140, 34}, false}).pieces)
        points << piece.line.p1() << piece.line.p2();
    // The marks' centres are (100, 100) and (500, 100), so the arrow is 400 long and bows down by
    // 0.11 × 400 = 44, to 144. Its ends stay outside the marks, whose facing edges are at 120 and
    // 430.
    const QRectF bounds = points.boundingRect();
    EXPECT_NEAR(bounds.bottom(), 100 + 0.11 * 400, 0.1);
    EXPECT_NEAR(bounds.left(), 128, 4);
    EXPECT_NEAR(bounds.right(), 428, 8);
    // These marks overlap from 20 to 40, which leaves no room for an arrow.
    EXPECT_TRUE(Figures::arrow({{0, 0, 40, 40}}, {{20, 0, 40, 40}}).pieces.isEmpty());
}

TEST(Figures, ALineIsWhiteWithADarkEdgeAcrossItsTiles) {
    for (const int ratio : {1, 2}) {
        FigureTiles picture({}, ratio);
        picture.add({{-100, 0, 100, 0}, 2});
        ASSERT_EQ(picture.tiles().size(), 3);
        for (const auto &[place, tile] : picture.tiles()) {
            // The line runs 32 points down in its tile. The ratio turns points into pixels, so
            // both rounds look at the same places.
            const auto below = [&](int points) {
                return tile.picture.pixel(30 * ratio, (32 + points) * ratio);
            };
            EXPECT_EQ(below(0), 0xFFFFFFFF);
            EXPECT_LT(qGray(below(1)), 60);
            EXPECT_GT(qAlpha(below(1)), 150);
            EXPECT_EQ(qAlpha(below(12)), 0);
        }
    }
}

} // namespace
} // namespace vebo
