#pragma once

#include <cmath>

#include "ui/kit/moving_picture.h"

namespace vebo {

/// An open ring that turns while something goes on.
class Spinner : public MovingPicture {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_)

public:
    Spinner() {
        // The line lies half outside of the ring.
        setImplicitSize(std::ceil(side + lineWidth), std::ceil(side + lineWidth));
    }

private:
    static constexpr double side = 14;
    static constexpr double lineWidth = 2.2;
    static constexpr double turn = 0.9; ///< in seconds

    void paint(QPainter &painter, double time) override {
        painter.translate(width() / 2, height() / 2);
        painter.scale(width() / implicitWidth(), height() / implicitHeight());
        painter.rotate(360 * std::fmod(time / turn, 1));
        painter.setPen(QPen(color_, lineWidth, Qt::SolidLine, Qt::RoundCap));
        const int degree = 16; // Qt counts in sixteenths, against the clock
        painter.drawArc(QRectF(-side / 2, -side / 2, side, side), -54 * degree, -252 * degree);
    }

    QColor color_ = Qt::white;
};

} // namespace vebo
