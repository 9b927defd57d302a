#pragma once

#include "ui/mascot/mascot_frame.h"

namespace vebo {

/// A ball of dust with a dark face that shows the eyes and the mouth.
void paintOrb(QPainter &painter, const MascotFrame &frame);
/// An orange spark with four points that never stands still.
void paintSpark(QPainter &painter, const MascotFrame &frame);
/// A sleepy rice cake with ears.
void paintMochi(QPainter &painter, const MascotFrame &frame);
/// A plain ball of white dust that turns faster while the assistant is busy.
void paintClassic(QPainter &painter, const MascotFrame &frame);

} // namespace vebo
