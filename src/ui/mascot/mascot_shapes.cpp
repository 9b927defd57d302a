/*
 * Small drawing helpers for the mascots' faces, working in whatever units the painter is scaled
 * to. The oval helpers leave the painter's pen and brush changed, while the path helpers take
 * their pen or colour as an argument and leave both alone.
 */
#include "ui/mascot/mascot_shapes.h"

#include <cmath>
#include <numbers>

namespace vebo::MascotShapes {

double blink(double time, double period) {
    constexpr double length = 0.15;
    const double since = std::fmod(time, period);
    // Halfway through the blink, at 0.075, the sine is 1 and the floor of 0.06 keeps a thin slit.
    return since < length ? std::max(1 - std::sin(since / length * std::numbers::pi), 0.06) : 1;
}

QColor seenThrough(QColor color, double opacity) {
    color.setAlphaF(float(opacity));
    return color;
}

QPen roundPen(QColor color, double width) {
    return {color, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
}

void fillOval(QPainter &painter, QPointF middle, double halfWidth, double halfHeight,
              QColor color) {
    painter.setPen(Qt::NoPen);
    painter.setBrush(color);
    painter.drawEllipse(middle, halfWidth, halfHeight);
}

void fillOval(QPainter &painter, QRectF box, QColor color) {
    fillOval(painter, box.center(), box.width() / 2, box.height() / 2, color);
}

void strokeArc(QPainter &painter, const QPen &pen, QPointF middle, double radius, double from,
               double to) {
    const QRectF box(middle.x() - radius, middle.y() - radius, 2 * radius, 2 * radius);
    QPainterPath arc;
    // Qt counts degrees anticlockwise, hence the minus sign. From 0 to 1 starts at the right and
    // sweeps -180 degrees through the bottom.
    arc.arcMoveTo(box, -180 * from);
    arc.arcTo(box, -180 * from, -180 * (to - from));
    painter.strokePath(arc, pen);
}

void openMouth(QPainter &painter, QPointF top, double halfWidth, double depth, QColor color,
               QColor tongue) {
    const auto at = [top](double x, double y) { return top + QPointF(x, y); };
    QPainterPath mouth(at(-halfWidth, 0));
    mouth.quadTo(at(0, -0.15 * depth), at(halfWidth, 0));
    mouth.quadTo(at(0.9 * halfWidth, depth), at(0, depth));
    mouth.quadTo(at(-0.9 * halfWidth, depth), at(-halfWidth, 0));
    painter.fillPath(mouth, color);
    // The tongue ends at 0.96 of the depth, just above the lower lip.
    fillOval(painter, at(0, 0.72 * depth), halfWidth / 2, 0.24 * depth, tongue);
}

void sparkle(QPainter &painter, QPointF middle, double reach, QColor color) {
    QPainterPath star(middle - QPointF(0, reach));
    // With the middle as control point, each side bends inwards, which makes the points thin.
    for (const QPointF point : {QPointF(1, 0), QPointF(0, 1), QPointF(-1, 0), QPointF(0, -1)})
        star.quadTo(middle, middle + reach * point);
    painter.fillPath(star, color);
}

} // namespace vebo::MascotShapes
