#pragma once

#include <QPolygonF>

namespace vebo::StrokeLayout {

/// From the unit square to the middle of an area of the screen, closed and in small steps.
QList<QPolygonF> place(const QList<QPolygonF> &strokes, const QRectF &area);

/// So many equal parts of the area, row by row, in which squares are as large as can be.
QList<QRectF> share(const QRectF &area, int parts);

/// With points in between, so that none is further than `spacing` from the next.
QPolygonF densify(const QPolygonF &stroke, double spacing);

} // namespace vebo::StrokeLayout
