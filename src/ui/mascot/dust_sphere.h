#pragma once

#include <vector>

#include <QColor>
#include <QPainter>

namespace vebo {

/// Grains of dust on a turning ball that is seen a little from above.
class DustSphere {
public:
    struct Grain {
        QPointF point;    ///< from the middle of the ball
        double depth = 0; ///< 0 at the back, 1 in front
    };

    /// `side` is the size of the whole picture: small ones have fewer grains. The ball turns by
    /// `spin` radians a second.
    DustSphere(double side, double radius, double spin, double time);

    const std::vector<Grain> &grains() const { return grains_; }
    void drawGrain(QPainter &painter, const Grain &grain, QColor color, double opacity = 1) const;

private:
    std::vector<Grain> grains_;
    double grainScale_;
};

} // namespace vebo
