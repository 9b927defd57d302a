/*
 * Checks the steps from a model's loose reply to strokes on a canvas. A reply is parsed into area,
 * pen and key, a subject's symbol gives outlines in a unit square, and the layout scales these
 * into an area, or shares the area among several drawings. Outlines count y upwards, while placed
 * strokes count it downwards.
 */
#include <gtest/gtest.h>

#include "language/drawing_subjects.h"
#include "screen/draw/drawing_setup.h"
#include "screen/draw/silhouettes.h"
#include "screen/draw/stroke_layout.h"

namespace vebo {
namespace {

TEST(DrawingSetup, TakesWhatMakesSenseAndNoKeyThatCouldDoHarm) {
    // An area is given as left, top, right and bottom, so 100, 150, 900, 850 becomes 800 wide and
    // 700 high. A right edge of 1200, or one left of the left edge, gives no area, but a good key
    // beside it is still kept.
    const std::pair<QString, DrawingSetup> cases[] = {
        {"There: {'area': [100, 150, 900, 850], 'pen': [40, 300], 'key': 'p'} {'done': 1}",
         {QRectF(100, 150, 800, 700), QPointF(40, 300), Qt::Key_P}},
        {"{'area': [100, 150, 1200, 850], 'pen': null, 'key': 'shift+7'}",
         {.key = Qt::SHIFT | Qt::Key_7}},
        {"{'area': [900, 100, 100, 800], 'key': 'ctrl+w'}", {}},
        {"{'pen': [1], 'key': 'delete'}", {}},
        {"{'pen': 'left', 'key': 'return'}", {}},
        {"I see no canvas.", {}},
    };
    // The pair is copied because replace changes the reply in place.
    for (auto [reply, setup] : cases)
        EXPECT_EQ(DrawingSetup::parse(reply.replace('\'', '"')), setup) << qPrintable(reply);
}

TEST(Silhouettes, AreThereForEverySubjectWithOutlinesBeforeWhatLiesInThem) {
    for (const QString &symbol : DrawingSubjects::symbols()) {
        const QList<QPolygonF> strokes = silhouette(symbol);
        EXPECT_FALSE(strokes.isEmpty()) << qPrintable(symbol);
        for (qsizetype index = 0; index < strokes.size(); ++index) {
            const QRectF place = strokes[index].boundingRect();
            EXPECT_TRUE(QRectF(0, 0, 1, 1).contains(place)) << qPrintable(symbol);
            // A later stroke's bounds must not enclose an earlier one's, so a hole comes after its
            // outline.
            for (const QPolygonF &before : strokes.first(index))
                EXPECT_FALSE(place.contains(before.boundingRect())) << qPrintable(symbol);
        }
    }
    EXPECT_EQ(silhouette("moon.fill").size(), 1); // a circle with another cut out of it
    EXPECT_EQ(silhouette("key.fill").size(), 2);  // with a hole
    EXPECT_GT(silhouette("key.fill").last().size(), 16) << "which is round";
    EXPECT_TRUE(silhouette("a dragon").isEmpty());
}

TEST(StrokeLayout, PutsStrokesUprightInTheMiddleAndClosesOutlines) {
    const QList<QPointF> line{{0, 0}, {1, 1}}, triangle{{0, 0}, {1, 0}, {1, 1}};
    const QList<QPolygonF> placed = StrokeLayout::place({line, {}, triangle}, {0, 0, 400, 200});
    ASSERT_EQ(placed.size(), 2);
    // The drawing fills 150 of the 200 points of height, centred on (200, 100), and y is turned
    // over: (0, 0) lands at the lower left. The empty stroke is dropped.
    EXPECT_EQ(placed[0].first(), QPointF(125, 175));
    EXPECT_EQ(placed[0].last(), QPointF(275, 25));
    EXPECT_EQ(placed[0].size(), 55); // 212 points in steps of 4 at most
    EXPECT_TRUE(placed[1].isClosed());
}

TEST(StrokeLayout, GivesSeveralThingsAsMuchRoomAsTheyCanHave) {
    const QRectF area(100, 100, 600, 200);
    EXPECT_EQ(StrokeLayout::share(area, 1), QList{area});
    EXPECT_EQ(StrokeLayout::share(area, 3),
              (QList<QRectF>{{100, 100, 200, 200}, {300, 100, 200, 200}, {500, 100, 200, 200}}));
    // Three in a row would be under 67 wide, while two rows give squares of 100.
    EXPECT_EQ(StrokeLayout::share({0, 0, 200, 200}, 3),
              (QList<QRectF>{{0, 100, 100, 100}, {100, 100, 100, 100}, {0, 0, 100, 100}}));
}

} // namespace
} // namespace vebo
