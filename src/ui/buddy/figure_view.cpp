#include "ui/buddy/figure_view.h"

#include <QPainter>

#include "ui/kit/after_painter.h"
#include "ui/kit/colors.h"

namespace vebo {

namespace {

constexpr int glowLayers = 3;

/// The line, wider on each side by `spread`.
void draw(QPainter &painter, const Figure::Line &line, double spread, QColor color) {
    const double width = line.width + 2 * spread;
    color.setAlphaF(float(color.alphaF() * line.opacity));
    QPen pen(color, width, width > 0 ? Qt::SolidLine : Qt::NoPen, Qt::RoundCap, Qt::RoundJoin);
    if (!line.dashes.isEmpty()) // Qt counts in widths, and adds the caps to each dash
        pen.setDashPattern(
            {(line.dashes[0] - line.width) / width, (line.dashes[1] + line.width) / width});
    painter.setPen(pen);
    painter.setBrush(color);
    if (line.width > 0)
        painter.drawPolyline(line.points);
    else
        painter.drawPolygon(line.points);
}

} // namespace

FigureView::FigureView(QQuickItem *parent)
    : QQuickPaintedItem(parent) {
    connect(this, &FigureView::figureChanged, this, &FigureView::fit);
    connect(this, &FigureView::changed, this, [this] { update(); });
}

void FigureView::fit() {
    QRectF bounds;
    const double margin = 2 * figure().glowRadius + 3;
    for (const Figure::Line &line : figure().lines)
        bounds |= line.points.boundingRect().adjusted(-margin, -margin, margin, margin);
    const QRect whole = bounds.toAlignedRect();
    setPosition(whole.topLeft());
    setSize(whole.size());
}

void FigureView::paint(QPainter *painter) {
    QList<Figure::Line> lines = figure().lines;
    for (Figure::Line &line : lines) {
        if (line.width > 0)
            line.points = Figures::trimmed(line.points, drawn());
        else
            line.opacity *= drawn();
    }
    painter->setRenderHint(QPainter::Antialiasing);
    painter->translate(-position());

    // A few faint strokes look like a blur, and cost far less on a figure as large as the screen.
    for (Figure::Line line : lines) {
        line.dashes.clear();
        for (int layer = 1; layer <= glowLayers; ++layer)
            draw(*painter, line, 1.5 * figure().glowRadius * layer / glowLayers,
                 Colors::white(0.07 * figure().glow));
    }
    for (const Figure::Line &line : lines)
        draw(*painter, line, 1.3, Colors::black(0.62));
    for (const Figure::Line &line : lines)
        draw(*painter, line, 0, Qt::white);
    afterPainter();
}

} // namespace vebo
