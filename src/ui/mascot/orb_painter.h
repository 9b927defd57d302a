#pragma once

#include "ui/mascot/mascot_frame.h"

/// A ball of dust with a dark face that shows the eyes and the mouth.
namespace vebo::OrbPainter {

void draw(QPainter &painter, const MascotFrame &frame);

} // namespace vebo::OrbPainter
