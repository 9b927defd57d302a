#include <gtest/gtest.h>
#include <QPainter>

#include "language/drawing_subjects.h"
#include "screen/draw/drawing_setup.h"
#include "screen/draw/stroke_layout.h"
#include "screen/draw/symbol_tracer.h"

namespace vebo {
namespace {

TEST(DrawingSetup, TakesWhatMakesSenseAndNoKeyThatCouldDoHarm) {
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
    for (auto [reply, setup] : cases)
        EXPECT_EQ(DrawingSetup::parse(reply.replace('\'', '"')), setup) << qPrintable(reply);
}

TEST(SymbolTracer, TracesOutlinesBeforeWhatLiesInThem) {
    QImage picture(512, 512, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::black); // up to the picture's edges
    QPainter painter(&picture);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.fillRect(128, 128, 256, 256, Qt::transparent);
    painter.fillRect(192, 192, 64, 128, Qt::black);
    painter.fillRect(300, 300, 1, 1, Qt::black); // too small for a stroke

    const QList<QPolygonF> strokes = SymbolTracer::trace(picture);
    const QList<QRectF> expected{{0, 0, 1, 1}, {0.25, 0.25, 0.5, 0.5}, {0.375, 0.375, 0.125, 0.25}};
    ASSERT_EQ(strokes.size(), expected.size());
    for (qsizetype index = 0; index < strokes.size(); ++index) {
        EXPECT_EQ(strokes[index].size(), 4);
        EXPECT_NEAR(strokes[index].boundingRect().x(), expected[index].x(), 0.002);
        EXPECT_NEAR(strokes[index].boundingRect().bottom(), expected[index].bottom(), 0.002);
    }
}

TEST(SymbolTracer, EverySubjectHasItsSilhouette) {
    for (const QString &symbol : DrawingSubjects::symbols())
        EXPECT_FALSE(SymbolTracer::strokes(symbol).isEmpty()) << qPrintable(symbol);
}

TEST(StrokeLayout, PutsStrokesUprightInTheMiddleAndClosesOutlines) {
    const QList<QPointF> line{{0, 0}, {1, 1}}, triangle{{0, 0}, {1, 0}, {1, 1}};
    const QList<QPolygonF> placed = StrokeLayout::place({line, {}, triangle}, {0, 0, 400, 200});
    ASSERT_EQ(placed.size(), 2);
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
    EXPECT_EQ(StrokeLayout::share({0, 0, 200, 200}, 3),
              (QList<QRectF>{{0, 100, 100, 100}, {100, 100, 100, 100}, {0, 0, 100, 100}}));
}

} // namespace
} // namespace vebo
