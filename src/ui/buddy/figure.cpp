/*
 * Turns shapes into flat lists of straight, round-ended pieces. Curves are sampled into polygons,
 * which `solid` joins point by point or `dashed` cuts into dashes; dots, ticks and the arrow's
 * head are pieces put after them. No state is kept, so the same input gives the same pieces in the
 * same order.
 */
#include "ui/buddy/figure.h"

#include <cmath>
#include <numbers>

#include "ui/kit/continuous_rectangle.h"

namespace vebo::Figures {

namespace {

using std::numbers::pi;

QPointF towards(double angle) {
    return {std::cos(angle), std::sin(angle)};
}

QPolygonF circle(QPointF middle, double radius) {
    constexpr int corners = 48;
    QPolygonF points;
    // The last corner repeats the first, which closes the ring: 49 points make 48 sides.
    for (int corner = 0; corner <= corners; ++corner)
        points += middle + radius * towards(2 * pi * corner / corners);
    return points;
}

using Pieces = QList<Figure::Piece>;

Pieces solid(const QPolygonF &points, double width) {
    Pieces pieces;
    for (qsizetype index = 1; index < points.size(); ++index)
        pieces += {{points[index - 1], points[index]}, width};
    return pieces;
}

/// `dash` and `gap` are as they are seen, with the round ends.
Pieces dashed(const QPolygonF &points, double width, double dash, double gap) {
    Pieces pieces;
    double start = 0; // of the next dash, counted from the start of the side at hand
    for (const Figure::Piece &side : solid(points, width)) {
        const double length = side.line.length();
        while (start < length) {
            // The round ends add half a width each, so the line is shorter than the dash: 7 seen
            // at width 1.8 is a line of 5.2.
            const double end = start + dash - width;
            pieces += {{side.line.pointAt(std::max(start, 0.0) / length),
                        side.line.pointAt(std::min(end, length) / length)},
                       width};
            // A dash that runs past the corner keeps its start, which turns negative below, so
            // that the next side draws the rest of it.
            if (end > length)
                break;
            start += dash + gap;
        }
        start -= length;
    }
    return pieces;
}

/// A triangle, filled by a fan of thin lines.
Pieces arrowhead(QPointF tip, QPointF direction) {
    const double angle = std::atan2(direction.y(), direction.x());
    const QLineF base(tip - 10 * towards(angle - 0.45), tip - 10 * towards(angle + 0.45));
    Pieces pieces;
    // The base is about 8.7 long, so the nine rays lie at most 1.1 apart and, at 1.8 wide, leave
    // no gaps.
    for (int ray = 0; ray <= 8; ++ray)
        pieces += {{tip, base.pointAt(ray / 8.)}, 1.8};
    return pieces;
}

Figure clickTarget(QPointF middle, double radius) {
    Pieces pieces = solid(circle(middle, radius), 2);
    // Without length, only the round ends remain: a dot 6 across.
    pieces += {{middle, middle}, 6};
    for (int tick = 0; tick < 4; ++tick) {
        const QPointF outwards = towards(pi / 4 + tick * pi / 2);
        pieces += {{middle + (radius + 5.5) * outwards, middle + (radius + 10.5) * outwards}, 2};
    }
    return {pieces, {.glow = 0.55}};
}

Figure field(const QRectF &area) {
    const double middle = area.center().y();
    const Figure::Piece caret{{11, middle - 7, 11, middle + 7}, 2};
    return {solid(continuousRectangle(area, 8).toFillPolygon(), 1.8) << caret};
}

bool isWithin(const ArrowEnd &end, double margin, QPointF point) {
    const QPointF away = point - end.area.center();
    // Scaled so that the widened area reaches from -1 to 1 on both axes: at 40 wide and a margin
    // of 6, a point 26 to the side is just within.
    const double x = away.x() / (end.area.width() / 2 + margin);
    const double y = away.y() / (end.area.height() / 2 + margin);
    return (end.isRound ? std::hypot(x, y) : std::max(std::abs(x), std::abs(y))) <= 1;
}

} // namespace

Figure stroke(const QPolygonF &points) {
    return {solid(points, 3), {.glow = 0.6}};
}

Figure handDrawnRing(const QRectF &area) {
    QPolygonF points;
    for (int step = 0; step <= 90; ++step) {
        // Goes 6% past a full turn. The wobble does not repeat after one turn, so the overlapping
        // end misses the start.
        const double angle = step / 90. * 2.12 * pi - 0.3;
        const double wobble = 1 + 0.035 * std::sin(3.1 * angle) + 0.02 * std::cos(5.3 * angle);
        const QPointF out = towards(angle) * wobble / 2;
        points += area.center() + QPointF(out.x() * area.width(), out.y() * area.height());
    }
    return {solid(points, 2.5), {.glow = 0.7, .glowRadius = 5}};
}

Figure target(StepAction action, QSizeF size) {
    const QRectF area({}, size);
    const double radius = std::min(size.width(), size.height()) / 2;
    const QPolygonF round = circle(area.center(), radius);
    switch (action) {
    case StepAction::click:
        return clickTarget(area.center(), radius);
    case StepAction::move:
        return {dashed(round, 1.8, 4, 4)};
    case StepAction::type:
        return field(area);
    case StepAction::scroll:
        return {solid(round, 1.8)};
    case StepAction::look:
        return {solid(round, 1.4), {.glow = 0.4, .glowRadius = 3, .opacity = 0.7}};
    }
}

Figure ripple() {
    return {solid(circle({}, 17), 2), {.glow = 0.6}};
}

Figure arrow(const ArrowEnd &from, const ArrowEnd &to) {
    const QPointF start = from.area.center();
    const QPointF end = to.area.center();
    const QPointF way = end - start;
    // The control point lies to one side of the middle: for a way of (100, 0) it is 22 below, and
    // the curve bulges by half of that, 11.
    const QPointF pull = (start + end) / 2 + 0.22 * QPointF(-way.y(), way.x());
    QPolygonF shaft;
    for (int step = 0; step <= 80; ++step) {
        const double t = step / 80.;
        const QPointF point = (1 - t) * (1 - t) * start + 2 * t * (1 - t) * pull + t * t * end;
        if (!isWithin(from, 6, point) && !isWithin(to, 8, point))
            shaft += point;
    }

    // The head takes its direction from two points back. With fewer than three points left there
    // is no head, and with fewer than two nothing at all.
    Pieces pieces = dashed(shaft, 1.8, 7, 5);
    if (shaft.size() >= 3)
        pieces += arrowhead(shaft.last(), shaft.last() - shaft[shaft.size() - 3]);
    return {pieces, {.glow = 0.35, .glowRadius = 3, .opacity = 0.85}};
}

} // namespace vebo::Figures
