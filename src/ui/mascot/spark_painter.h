#pragma once

#include "ui/mascot/mascot_frame.h"

/// An orange spark with four points that never stands still.
namespace vebo::SparkPainter {

void draw(QPainter &painter, const MascotFrame &frame);

} // namespace vebo::SparkPainter
