#pragma once

#include <QPainterPath>

namespace vebo {

/// A rectangle whose corners bend gradually out of the straight sides, as far as these leave room.
QPainterPath continuousRectangle(QRectF box, double radius);

} // namespace vebo
