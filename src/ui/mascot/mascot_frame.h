#pragma once

#include <QColor>
#include <QPainter>

#include "model/notch/mascot.h"
#include "model/values/preferences.h"

namespace vebo {

/// One instant of a mascot. The same frame always gives the same picture.
struct MascotFrame {
    QSizeF
        size; ///< the mascot stands in the middle of this box, whose corner is the painter's origin
    double time = 0; ///< in seconds
    MascotMood mood = MascotMood::idle;
    QColor tint = Qt::white; ///< of the characters made of dust
    QPointF look{};          ///< where the eyes turn, from -1 to 1 in each direction
    bool bare = false;       ///< the face alone, to lie over the pet's dust

    double side() const { return std::min(size.width(), size.height()); }
    bool hasMouth() const { return side() >= 30; }
    bool hasDetails() const { return side() > 40; } ///< highlights in the eyes
    bool hasExtras() const { return hasDetails() && !bare; }
    bool looksAhead() const { return look.isNull(); }
};

/// A mascot of this kind: one of those below.
void paintMascot(QPainter &painter, MascotKind kind, const MascotFrame &frame);

/// A ball of dust with a dark face that shows the eyes and the mouth.
void paintOrb(QPainter &painter, const MascotFrame &frame);
/// An orange spark with four points that never stands still.
void paintSpark(QPainter &painter, const MascotFrame &frame);
/// A sleepy rice cake with ears.
void paintMochi(QPainter &painter, const MascotFrame &frame);
/// A plain ball of white dust that turns faster while the assistant is busy.
void paintClassic(QPainter &painter, const MascotFrame &frame);

} // namespace vebo
