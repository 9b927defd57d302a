#include "ui/buddy/figure.h"

#include <cmath>
#include <numbers>

#include <QLineF>

#include "ui/kit/continuous_rectangle.h"

namespace vebo::Figures {

namespace {

using std::numbers::pi;

QPointF towards(double angle) {
    return {std::cos(angle), std::sin(angle)};
}

QPolygonF circle(QPointF middle, double radius) {
    constexpr int corners = 72;
    QPolygonF points;
    for (int corner = 0; corner <= corners; ++corner)
        points += middle + radius * towards(2 * pi * corner / corners);
    return points;
}

Figure clickTarget(QPointF middle, double radius) {
    Figure figure{{{circle(middle, radius)}, {circle(middle, 3), 0}}, 0.55};
    for (int tick = 0; tick < 4; ++tick) {
        const QPointF outwards = towards(pi / 4 + tick * pi / 2);
        figure.lines += Figure::Line{
            QList{middle + (radius + 5.5) * outwards, middle + (radius + 10.5) * outwards}};
    }
    return figure;
}

Figure field(const QRectF &area) {
    const double middle = area.center().y();
    return {{{continuousRectangle(area, 8).toFillPolygon(), 1.8},
             {QList<QPointF>{{11, middle - 7}, {11, middle + 7}}}}};
}

bool isWithin(const ArrowEnd &end, double margin, QPointF point) {
    const QPointF away = point - end.area.center();
    const double x = away.x() / (end.area.width() / 2 + margin);
    const double y = away.y() / (end.area.height() / 2 + margin);
    return (end.isRound ? std::hypot(x, y) : std::max(std::abs(x), std::abs(y))) <= 1;
}

} // namespace

Figure stroke(const QPolygonF &points) {
    return points.size() < 2 ? Figure() : Figure{{{points, 3}}, 0.6};
}

Figure handDrawnRing(const QRectF &area) {
    QPolygonF points;
    for (int step = 0; step <= 90; ++step) {
        const double angle = step / 90. * 2.12 * pi - 0.3;
        const double wobble = 1 + 0.035 * std::sin(3.1 * angle) + 0.02 * std::cos(5.3 * angle);
        const QPointF out = towards(angle) * wobble / 2;
        points += area.center() + QPointF(out.x() * area.width(), out.y() * area.height());
    }
    return {{{points, 2.5}}, 0.7, 5};
}

Figure target(StepAction action, QSizeF size) {
    const QRectF area({}, size);
    const double radius = std::min(size.width(), size.height()) / 2;
    const QPolygonF round = circle(area.center(), radius);
    switch (action) {
    case StepAction::click:
        return clickTarget(area.center(), radius);
    case StepAction::move:
        return {{{round, 1.8, 1, {4, 4}}}};
    case StepAction::type:
        return field(area);
    case StepAction::scroll:
        return {{{round, 1.8}}};
    case StepAction::look:
        return {{{round, 1.4, 0.7}}, 0.4, 3};
    }
    Q_UNREACHABLE();
}

Figure ripple() {
    return {{{circle({}, 17)}}, 0.6};
}

Figure arrow(const ArrowEnd &from, const ArrowEnd &to) {
    const QPointF start = from.area.center();
    const QPointF end = to.area.center();
    const QPointF way = end - start;
    const QPointF pull = (start + end) / 2 + 0.22 * QPointF(-way.y(), way.x());
    QPolygonF shaft;
    for (int step = 0; step <= 80; ++step) {
        const double t = step / 80.;
        const QPointF point = (1 - t) * (1 - t) * start + 2 * t * (1 - t) * pull + t * t * end;
        if (!isWithin(from, 6, point) && !isWithin(to, 8, point))
            shaft += point;
    }

    Figure figure{{}, 0.35, 3};
    if (shaft.size() >= 2)
        figure.lines += Figure::Line{shaft, 1.8, 0.85, {7, 5}};
    if (shaft.size() >= 3) {
        const QPointF tip = shaft.last();
        const QPointF along = tip - shaft[shaft.size() - 3];
        const double angle = std::atan2(along.y(), along.x());
        figure.lines += Figure::Line{
            QList{tip, tip - 10 * towards(angle - 0.45), tip - 10 * towards(angle + 0.45), tip}, 0};
    }
    return figure;
}

QPolygonF trimmed(const QPolygonF &line, double share) {
    if (share >= 1)
        return line;
    double left = 0;
    for (qsizetype index = 1; index < line.size(); ++index)
        left += share * QLineF(line[index - 1], line[index]).length();
    QPolygonF part = line.mid(0, 1);
    for (qsizetype index = 1; index < line.size() && left > 0; ++index) {
        const QLineF piece(line[index - 1], line[index]);
        part += piece.length() > left ? piece.pointAt(left / piece.length()) : piece.p2();
        left -= piece.length();
    }
    return part;
}

} // namespace vebo::Figures
