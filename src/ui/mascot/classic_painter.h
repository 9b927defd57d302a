#pragma once

#include "ui/mascot/mascot_frame.h"

/// A plain ball of white dust that turns faster while the assistant is busy.
namespace vebo::ClassicPainter {

void draw(QPainter &painter, const MascotFrame &frame);

} // namespace vebo::ClassicPainter
