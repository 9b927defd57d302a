#pragma once

#include <QColor>
#include <QPainter>
#include <QPainterPath>

/// What the faces of several characters are drawn with.
namespace vebo::MascotShapes {

/// How far an eye is open: 1, or less during the short blink at the start of each period.
double blink(double time, double period);

QColor seenThrough(QColor color, double opacity);
QPen roundPen(QColor color, double width);

void fillOval(QPainter &painter, QPointF middle, double halfWidth, double halfHeight, QColor color);
void fillOval(QPainter &painter, QRectF box, QColor color);

/// Angles are in half turns, clockwise from the right: an arc from 0 to 1 hangs down.
void strokeArc(QPainter &painter, const QPen &pen, QPointF middle, double radius, double from,
               double to);

/// A laughing or speaking mouth below `top`, the middle of its upper edge.
void openMouth(QPainter &painter, QPointF top, double halfWidth, double depth, QColor color,
               QColor tongue);

/// A star with four thin points.
void sparkle(QPainter &painter, QPointF middle, double reach, QColor color);

} // namespace vebo::MascotShapes
