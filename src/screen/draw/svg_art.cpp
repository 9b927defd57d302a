/*
 * Scales a drawing to its pasted size and tells whether any shape covers a square point there.
 */
#include "screen/draw/svg_art.h"

namespace vebo {

QTransform SVGArt::into(double side) const {
    // At least 1, so an empty view box doesn't divide by zero.
    const double scale = side / std::max({viewBox.width(), viewBox.height(), 1.0});
    return QTransform::fromScale(scale, scale).translate(-viewBox.x(), -viewBox.y());
}

bool SVGArt::isBlank() const {
    return std::ranges::none_of(shapes, [this](const ArtShape &shape) {
        // Half the stroke lies outside the box.
        const double edge = shape.stroke ? shape.strokeWidth / 2 : 0;
        const QRectF seen =
            into(ArtWork::side).mapRect(shape.box.adjusted(-edge, -edge, edge, edge) & viewBox);
        return seen.width() * seen.height() >= 1;
    });
}

} // namespace vebo
