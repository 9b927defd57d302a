#include "ui/kit/continuous_rectangle.h"

#include <algorithm>
#include <cmath>

namespace vebo {

namespace {

/// One side of a corner: how far from it the bend begins and its control point lies.
struct Bend {
    double start;
    double control;
};

/// Between the quarter of a circle, where the side has no room to spare, and the smoothest bend.
Bend bend(double radius, double halfSide) {
    const double start = std::min(1.3 * radius, halfSide);
    const double smoothness = radius > 0 ? (start / radius - 1) / 0.3 : 0;
    return {start, std::lerp(0.448, 0.348, smoothness) * radius};
}

} // namespace

QPainterPath continuousRectangle(QRectF box, double radius) {
    radius = std::min({radius, box.width() / 2, box.height() / 2});
    const Bend along = bend(radius, box.width() / 2);
    const Bend down = bend(radius, box.height() / 2);
    const auto [left, top, right, bottom] =
        std::array{box.left(), box.top(), box.right(), box.bottom()};

    QPainterPath path({left + along.start, top});
    path.lineTo(right - along.start, top);
    path.cubicTo(right - along.control, top, right, top + down.control, right, top + down.start);
    path.lineTo(right, bottom - down.start);
    path.cubicTo(right, bottom - down.control, right - along.control, bottom, right - along.start,
                 bottom);
    path.lineTo(left + along.start, bottom);
    path.cubicTo(left + along.control, bottom, left, bottom - down.control, left,
                 bottom - down.start);
    path.lineTo(left, top + down.start);
    path.cubicTo(left, top + down.control, left + along.control, top, left + along.start, top);
    return path;
}

} // namespace vebo
