/*
 * Spreads grains evenly over a ball, turns and tilts them for one instant, and draws them one by
 * one. The constructor does all the placing, so another time needs another DustSphere; drawGrain()
 * turns a grain's depth into its size and opacity.
 */
#include "ui/mascot/dust_sphere.h"

#include <cmath>
#include <numbers>

namespace vebo {

namespace {

/// Twelve corners are as round as a small grain can be, and drawn in half the time of a circle.
using Corners = std::array<QPointF, 12>;
const Corners corners = [] {
    Corners result;
    for (size_t index = 0; index < result.size(); ++index) {
        const double angle = 2 * std::numbers::pi * double(index) / double(result.size());
        result[index] = {std::cos(angle), std::sin(angle)};
    }
    return result;
}();

} // namespace

DustSphere::DustSphere(double side, double radius, double spin, double time)
    : grains_(side > 200  ? 170
              : side > 40 ? 90
                          : 46)
    , grainScale_(side <= 56 ? std::max(side / 28, 1.) : 2 * std::sqrt(side / 56)) {
    constexpr double goldenAngle = 2.399963;
    constexpr double tilt = 0.45;
    for (size_t index = 0; index < grains_.size(); ++index) {
        // Equal steps in height with a golden angle between neighbours cover a sphere evenly. The
        // half step keeps grains off the poles: of 46, the first has height 0.978.
        const double number = double(index) + 0.5;
        const double height = 1 - 2 * number / double(grains_.size());
        const double ring = std::sqrt(1 - height * height);
        const double angle = spin * time + number * goldenAngle;
        const double towardsUs = std::sin(angle) * ring;
        // Each grain drifts in and out by up to 8 percent, at its own phase.
        const double reach = radius * (1 + 0.08 * std::sin(2.3 * time + 1.7 * number));
        grains_[index] = {
            .point = {reach * std::cos(angle) * ring,
                      reach * (height * std::cos(tilt) - towardsUs * std::sin(tilt))},
            .depth = (height * std::sin(tilt) + towardsUs * std::cos(tilt) + 1) / 2,
        };
    }
}

void DustSphere::drawGrain(QPainter &painter, const Grain &grain, QColor color,
                           double opacity) const {
    // Replaces the colour's own alpha: 0.18 of the opacity at the back, all of it in front.
    color.setAlphaF(float(opacity * (0.82 * grain.depth * grain.depth + 0.18)));
    painter.setPen(Qt::NoPen);
    painter.setBrush(color);
    const double radius = (1.3 * grain.depth + 0.7) * grainScale_ / 2;
    if (radius > 3)
        return painter.drawEllipse(grain.point, radius, radius);
    Corners outline;
    std::ranges::transform(corners, outline.begin(),
                           [&](QPointF corner) { return grain.point + radius * corner; });
    painter.drawConvexPolygon(outline.data(), int(outline.size()));
}

} // namespace vebo
