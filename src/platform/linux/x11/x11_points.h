#pragma once

#include <QTransform>

/// Between the X server's pixels and Vebo's points. Each screen may have a scale of its own, so it
/// counts on which one a place lies.
namespace vebo::X11 {

/// From pixels to points, on the screen of this pixel.
QTransform pointsAround(QPoint pixel);

QRectF toPoints(const QRect &pixels);
QRect toPixels(const QRectF &area);
QPoint toPixel(QPointF point);

} // namespace vebo::X11
