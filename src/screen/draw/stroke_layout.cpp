/*
 * Fits strokes into areas of the screen, whose y grows upwards while that of the unit square grows
 * downwards. share() divides an area, place() centres the strokes in a part, and densify() breaks
 * them into small steps.
 */
#include "screen/draw/stroke_layout.h"

#include <QLineF>
#include <QtMath>
#include <QTransform>

namespace vebo::StrokeLayout {

QList<QPolygonF> place(const QList<QPolygonF> &strokes, const QRectF &area) {
    // An area of 400 by 200 gives a side of 150, which leaves a margin all round.
    const double side = 0.75 * std::min(area.width(), area.height());
    // The negative factor turns y over, so 0 lands on the upper edge.
    const QTransform toScreen(side, 0, 0, -side, area.center().x() - side / 2,
                              area.center().y() + side / 2);
    QList<QPolygonF> placed;
    for (QPolygonF stroke : strokes) {
        // Two points are a plain line and stay open.
        if (stroke.size() > 2)
            stroke << QPointF(stroke.first());
        if (!stroke.isEmpty())
            placed += densify(toScreen.map(stroke), 4);
    }
    return placed;
}

QList<QRectF> share(const QRectF &area, int parts) {
    // Rounded up: 5 parts in 2 columns need 3 rows.
    const auto rowsFor = [=](int columns) { return (parts + columns - 1) / columns; };
    const auto side = [&](int columns) {
        return std::min(area.width() / columns, area.height() / rowsFor(columns));
    };
    int columns = 1;
    // Three parts of 400 by 200 allow squares of 67, 100 or 133 in 1, 2 or 3 columns, so 3 wins. A
    // tie keeps fewer columns.
    for (int more = 2; more <= parts; ++more)
        if (side(more) > side(columns))
            columns = more;
    const double width = area.width() / columns, height = area.height() / rowsFor(columns);
    QList<QRectF> all;
    for (int part = 0; part < parts; ++part) {
        const int row = part / columns; // the first is the upper one
        all += QRectF(area.x() + width * (part % columns), area.bottom() - height * (row + 1),
                      width, height);
    }
    return all;
}

QPolygonF densify(const QPolygonF &stroke, double spacing) {
    QPolygonF dense = stroke.mid(0, 1);
    for (qsizetype index = 1; index < stroke.size(); ++index) {
        const QLineF line(stroke[index - 1], stroke[index]);
        // A length of 10 at a spacing of 4 takes 3 steps. At least one keeps repeated points.
        const int steps = std::max(1, qCeil(line.length() / spacing));
        for (int step = 1; step <= steps; ++step)
            dense << line.pointAt(double(step) / steps);
    }
    return dense;
}

} // namespace vebo::StrokeLayout
