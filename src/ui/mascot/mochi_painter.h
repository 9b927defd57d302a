#pragma once

#include "ui/mascot/mascot_frame.h"

/// A sleepy rice cake with ears.
namespace vebo::MochiPainter {

void draw(QPainter &painter, const MascotFrame &frame);

} // namespace vebo::MochiPainter
