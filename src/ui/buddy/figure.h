#pragma once

#include <QLineF>
#include <QObject>
#include <QPolygonF>

#include "model/values/step_action.h"

namespace vebo {

/// White lines that glow, in a view's points, whose y grows downwards.
struct Figure {
    Q_GADGET

public:
    /// Straight, with round ends.
    struct Piece {
        QLineF line;
        double width = 2;

        bool operator==(const Piece &) const = default;
    };
    struct Look {
        double glow = 0.5; ///< its opacity
        double glowRadius = 4;
        double opacity = 1;

        bool operator==(const Look &) const = default;
    };

    QList<Piece> pieces; ///< in the order in which they are drawn
    Look look = {};

    bool operator==(const Figure &) const = default;
};

/// What the buddy draws.
namespace Figures {

/// What the user is circling.
Figure stroke(const QPolygonF &points);
/// A little wobbly, and more than once round.
Figure handDrawnRing(const QRectF &area);
/// What a step asks for, filling an area of this size.
Figure target(StepAction action, QSizeF size);
/// Round the origin.
Figure ripple();

struct ArrowEnd {
    QRectF area;
    bool isRound = true;
};
/// A dashed curve between two marks that keeps clear of both; nothing where they are too close.
Figure arrow(const ArrowEnd &from, const ArrowEnd &to);

} // namespace Figures

} // namespace vebo
