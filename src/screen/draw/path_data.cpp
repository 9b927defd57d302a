/*
 * Turns path data into polygons. The loop in run() picks a command, sets the origin of its
 * coordinates and lets follow() read the numbers and add points to the current subpath.
 * restartAt() moves that subpath to the finished ones and begins the next. A missing number ends
 * the reading at once, and the subpath in progress is dropped.
 */
#include "screen/draw/path_data.h"

#include <QtMath>
#include <QTransform>

#include "screen/draw/number_scanner.h"

namespace vebo::PathData {

namespace {

struct Arc {
    QPointF radii;
    double rotation = 0;
    bool isLarge = false;
    bool sweeps = false;
};

/// Without its first point. The radii are taken out, so that the centre is sought of a unit circle.
QPolygonF arcPoints(QPointF from, QPointF to, const Arc &arc) {
    QTransform ellipse;
    // Maps the unit circle to the ellipse: points are scaled first, then rotated.
    ellipse.rotate(arc.rotation).scale(std::abs(arc.radii.x()), std::abs(arc.radii.y()));
    // Half the chord, seen from its middle, in the space of the unit circle. The start lies here
    // and the end at its negative.
    QPointF start = ellipse.inverted().map((from - to) / 2);
    const double reach = std::hypot(start.x(), start.y());
    // A radius of zero, or an end equal to the start, leaves no ellipse to follow, so a straight
    // line takes its place.
    if (!ellipse.isInvertible() || !std::isnormal(reach))
        return QList{to};
    if (reach > 1) { // the radii are too small to get there
        // Half a chord of length 2 doubles the radii, and the start then lies on the circle
        // itself.
        ellipse.scale(reach, reach);
        start /= reach;
    }
    // Two circles pass through both ends, with centres on either side of the chord. The flags
    // choose one.
    const double side = arc.isLarge == arc.sweeps ? -1 : 1;
    // At right angles to the half chord: with a reach of 0.6 the centre is 0.8 away. The maximum
    // keeps rounding from giving the root of a negative number.
    const QPointF center =
        side * std::sqrt(std::max(1 / (reach * reach) - 1, 0.0)) * QPointF(start.y(), -start.x());
    const auto angle = [&](QPointF point) {
        return std::atan2(point.y() - center.y(), point.x() - center.x());
    };
    double sweep = angle(-start) - angle(start);
    if (!std::isfinite(sweep))
        return QList{to};
    // Goes the other way round when the direction is wrong: a quarter turn back becomes three
    // quarters forward.
    if (arc.sweeps != (sweep > 0))
        sweep += arc.sweeps ? 2 * M_PI : -2 * M_PI;

    // No step exceeds 15 degrees, so a half circle takes about 12.
    const int steps = std::max(8, qCeil(std::abs(sweep) / (M_PI / 12)));
    QPolygonF points;
    for (int step = 1; step < steps; ++step) {
        const double now = angle(start) + sweep * step / steps;
        points << (from + to) / 2 + ellipse.map(center + QPointF(std::cos(now), std::sin(now)));
    }
    // The end is added as given, free of rounding, so that the next command starts exactly there.
    return points << to;
}

class Flattener {
public:
    explicit Flattener(QStringView data)
        : scanner_(data) {}

    QList<Subpath> run() {
        // Data that begins with numbers is read as a move.
        QChar command = 'M';
        while (!scanner_.atEnd()) {
            // Without a letter the last command repeats, but further pairs after a move are lines:
            // "M0 0 5 5" draws one. A repeated Z would read nothing and never get to the end, so
            // it stops the loop.
            if (const auto letter = scanner_.command())
                command = *letter;
            else if (command.toUpper() == 'M')
                command = command.isLower() ? 'l' : 'L';
            else if (command.toUpper() == 'Z') // it takes no numbers
                break;
            origin_ = command.isLower() ? at_ : QPointF();
            if (!follow(command.toUpper().toLatin1()))
                return finished_;
        }
        // Hands over the last subpath, which may be open.
        restartAt(at_);
        return finished_;
    }

private:
    /// False when a number is missing.
    bool follow(char command) {
        // Taken out here and set again only by curves, so a smooth curve after a line starts with
        // its control point at the current point.
        const std::optional<QPointF> last = std::exchange(control_, std::nullopt);
        // With the pen at (20, 0) and the last control point at (15, 10), this is (25, -10).
        const QPointF mirrored = last ? 2 * at_ - *last : at_;
        switch (command) {
        case 'M':
            return move();
        case 'L':
            return lineTo(point());
        case 'H': {
            const auto x = scanner_.next();
            return x && lineTo(QPointF(origin_.x() + *x, at_.y()));
        }
        case 'V': {
            const auto y = scanner_.next();
            return y && lineTo(QPointF(at_.x(), origin_.y() + *y));
        }
        case 'C':
            return cubic(point());
        case 'S':
            return cubic(mirrored);
        case 'Q':
            return quadratic(point());
        case 'T':
            return quadratic(mirrored);
        case 'A':
            return arc();
        case 'Z':
            current_.closed = true;
            restartAt(start_);
            return true;
        default:
            // Numbers of an unknown command are skipped one per round, and the control point
            // survives them.
            control_ = last;
            return scanner_.next().has_value();
        }
    }

    std::optional<QPointF> point() {
        const auto read = scanner_.point();
        return read ? std::optional(origin_ + *read) : std::nullopt;
    }

    void restartAt(QPointF start) {
        // A lone point, as after two moves in a row, is no subpath.
        if (current_.points.size() > 1)
            finished_ += current_;
        current_ = {QList{start}};
        at_ = start_ = start;
    }

    bool move() {
        const auto start = point();
        if (start)
            restartAt(*start);
        return start.has_value();
    }

    bool lineTo(std::optional<QPointF> end) {
        if (end)
            current_.points << (at_ = *end);
        return end.has_value();
    }

    bool cubic(std::optional<QPointF> first) {
        const auto second = point(), end = point();
        if (!first || !second || !end)
            return false;
        // Adds the 15 points between the ends. The pen must stay at the start until lineTo() moves
        // it, as each point is computed from there. Halfway, the four points weigh 1/8, 3/8, 3/8
        // and 1/8.
        for (int step = 1; step < 16; ++step) {
            const double t = step / 16.0, u = 1 - t;
            current_.points << u * u * (u * at_ + 3 * t * *first) +
                                   t * t * (3 * u * *second + t * *end);
        }
        control_ = second;
        return lineTo(end);
    }

    bool quadratic(std::optional<QPointF> control) {
        const auto end = point();
        if (!control || !end)
            return false;
        for (int step = 1; step < 12; ++step) {
            const double t = step / 12.0, u = 1 - t;
            current_.points << u * u * at_ + 2 * u * t * *control + t * t * *end;
        }
        control_ = control;
        return lineTo(end);
    }

    bool arc() {
        const auto radii = scanner_.point();
        const auto rotation = scanner_.next();
        // The declarations keep the order of the data, here as in the lines around.
        const auto isLarge = scanner_.flag(), sweeps = scanner_.flag();
        const auto end = point();
        if (!radii || !rotation || !isLarge || !sweeps || !end)
            return false;
        current_.points += arcPoints(at_, *end, {*radii, *rotation, *isLarge, *sweeps});
        // The end is among the points already, so only the pen moves.
        at_ = *end;
        return true;
    }

    NumberScanner scanner_;
    QList<Subpath> finished_;
    Subpath current_;
    QPointF at_;
    QPointF start_;
    QPointF origin_;                 ///< of the command's coordinates
    std::optional<QPointF> control_; ///< the last one, while curve follows curve
};

} // namespace

QList<Subpath> flatten(QStringView data) {
    return Flattener(data).run();
}

} // namespace vebo::PathData
