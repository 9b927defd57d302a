/*
 * Finds a free place for a point that lies in the notch, in an obstacle or too high. clearance()
 * first brings the point below the ceiling, then Escape pushes it out of the box that holds it and
 * goes on from there while another box does. The nearest free place so far stays in `best`, so an
 * Escape serves one point only.
 */
#include "ui/pet/dust_clearance.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace vebo::PetDust {

namespace {

/// A grain that went deeper comes out further, so that dust doesn't pile up in a line.
double rebound(double depth) {
    return std::min(0.15 * depth, 6.);
}

/// Its edge is outside.
bool isIn(QPointF point, const QRectF &box) {
    return point.x() > box.left() && point.x() < box.right() && point.y() > box.top() &&
           point.y() < box.bottom();
}

/// The search for a way out, which may lead from one box into the next.
struct Escape {
    const PetSpace &space;
    QPointF body;
    QPointF start;
    double ceiling;
    std::optional<QPointF> best{};

    std::optional<QRectF> boxAt(QPointF point) const {
        const QRectF notch(QPointF(-space.halfWidth - 3, -1000), QPointF(space.halfWidth + 3, 2));
        if (isIn(point, notch))
            return notch;
        for (const QRectF &obstacle : space.obstacles)
            if (const QRectF box = obstacle.adjusted(-3, -3, 3, 3); isIn(point, box))
                return box;
        return std::nullopt;
    }

    double wayTo(QPointF point) const {
        return std::hypot(point.x() - start.x(), point.y() - start.y());
    }

    void search(QPointF point, int steps) {
        const std::optional<QRectF> box = boxAt(point);
        // The ceiling is checked here as well, because a push upwards, as out of the notch's box,
        // can end above the screen.
        if (!box && point.y() >= ceiling && (!best || wayTo(point) < wayTo(*best)))
            best = point;
        if (!box || steps == 0)
            return;
        const double x = point.x(), y = point.y();
        // With the body outside the box, only the sides that it is beyond are open: a body below
        // the box and within its width lets the point out at the bottom alone.
        const bool holdsBody = isIn(body, *box);
        if (holdsBody || body.y() >= box->bottom())
            search({x, box->bottom() + rebound(box->bottom() - y)}, steps - 1);
        if (holdsBody || body.y() <= box->top())
            search({x, box->top() - rebound(y - box->top())}, steps - 1);
        if (holdsBody || body.x() <= box->left())
            search({box->left() - rebound(x - box->left()), y}, steps - 1);
        if (holdsBody || body.x() >= box->right())
            search({box->right() + rebound(box->right() - x), y}, steps - 1);
    }
};

} // namespace

QPointF clearance(QPointF point, QPointF body, const PetSpace &space) {
    const double ceiling = 2 - space.height;
    if (point.y() < ceiling)
        point.setY(ceiling + rebound(ceiling - point.y()));
    Escape escape{.space = space, .body = body, .start = point, .ceiling = ceiling};
    escape.search(point, 3);
    // Without a free place within three pushes, the point stays where the ceiling left it, perhaps
    // in a box.
    return escape.best.value_or(point);
}

} // namespace vebo::PetDust
