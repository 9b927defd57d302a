#include "ui/kit/spinner.h"

#include <cmath>

#include <QPainter>

namespace vebo {

namespace {
constexpr double side = 14;
constexpr double lineWidth = 2.2;
constexpr double turn = 0.9; // seconds
} // namespace

Spinner::Spinner() {
    // The line lies half outside of the ring.
    setImplicitSize(std::ceil(side + lineWidth), std::ceil(side + lineWidth));
}

void Spinner::paint(QPainter &painter, double time) {
    painter.translate(width() / 2, height() / 2);
    painter.scale(width() / implicitWidth(), height() / implicitHeight());
    painter.rotate(360 * std::fmod(time / turn, 1));
    painter.setPen(QPen(color_, lineWidth, Qt::SolidLine, Qt::RoundCap));
    const int degree = 16; // Qt counts in sixteenths, against the clock
    painter.drawArc(QRectF(-side / 2, -side / 2, side, side), -54 * degree, -252 * degree);
}

} // namespace vebo
