/*
 * Mixes two colours by the response of the eye: each is decoded to linear light, turned into
 * cube-rooted cone values, mixed there, then cubed and taken back to encoded red, green and blue.
 */
#include "ui/kit/color_mix.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace vebo {

namespace {

using Triple = std::array<double, 3>;

double toLinear(double value) {
    return value <= 0.04045 ? value / 12.92 : std::pow((value + 0.055) / 1.055, 2.4);
}

float fromLinear(double light) {
    // A mix can land outside the range that a channel can hold.
    light = std::clamp(light, 0., 1.);
    return float(light <= 0.0031308 ? 12.92 * light : 1.055 * std::pow(light, 1 / 2.4) - 0.055);
}

/// How strongly the eye's three kinds of cones feel it. Oklab is a linear map of this, so both mix
/// alike.
Triple felt(const QColor &color) {
    const double r = toLinear(color.redF()), g = toLinear(color.greenF());
    const double b = toLinear(color.blueF());
    return {std::cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b),
            std::cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b),
            std::cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b)};
}

} // namespace

QColor mixColors(const QColor &from, const QColor &to, double part) {
    Triple cones{};
    // Black to white at 0.5 gives 0.5 cubed, 0.125 of the light, which encodes to about 0.39 in
    // each channel.
    std::ranges::transform(felt(from), felt(to), cones.begin(), [part](double a, double b) {
        return std::pow(std::lerp(a, b, part), 3);
    });
    const auto [l, m, s] = cones;
    // The result is opaque: the alpha of the inputs is not used.
    return QColor::fromRgbF(fromLinear(4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s),
                            fromLinear(-1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s),
                            fromLinear(-0.0041960863 * l - 0.7034186147 * m + 1.7076147010 * s));
}

} // namespace vebo
