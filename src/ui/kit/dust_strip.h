#pragma once

#include <cmath>
#include <numbers>

#include "ui/kit/colors.h"
#include "ui/kit/moving_picture.h"

namespace vebo {

/// A strip of fine white dust that drifts, twinkles and is swept by a wave of light.
class DustStrip : public MovingPicture {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(int density MEMBER density_) ///< how many grains

private:
    static double fraction(double value) { return value - std::floor(value); }

    /// A number from 0 to 1 that looks random but is always the same for the same seed.
    static double scattered(double seed) { return fraction(std::sin(12.9898 * seed) * 43758.5453); }

    /// The strip fades out towards its ends.
    static double edgeFade(double place) {
        return std::clamp(std::min(place, 1 - place) / 0.12, 0., 1.);
    }

    /// Its place depends on nothing but its number and the time.
    void paintGrain(QPainter &painter, int number, double time) const {
        const double start = scattered(1.31 * number);
        const double speed = scattered(7.17 * number + 3);
        const double size = scattered(3.73 * number + 11);

        const double place = fraction(start + time * (0.02 + 0.05 * speed));
        const double bob = 0.3 * std::sin(time * (0.6 + size) + number);
        const double swell = 0.12 * std::sin(0.23 * time + 0.7 * number);
        const double light = 0.5 + 0.5 * std::sin(2 * std::numbers::pi * place - 2.4 * time);
        const double twinkle = 0.65 + 0.35 * std::sin(time * (2 + 3 * size) + number);
        painter.setBrush(Colors::white(twinkle * (0.08 + 0.7 * light * light) * edgeFade(place)));
        const double radius = (0.8 + 1.5 * size) / 2;
        painter.drawEllipse(QPointF(width() * place, height() * (0.5 + bob + swell)), radius,
                            radius);
    }
    void paint(QPainter &painter, double time) override {
        painter.setPen(Qt::NoPen);
        for (int number = 0; number < density_; ++number)
            paintGrain(painter, number, time);
    }

    int density_ = 0;
};

} // namespace vebo
