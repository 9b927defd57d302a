#pragma once

#include <algorithm>
#include <cmath>

namespace vebo {

inline double fractionOf(double value) {
    return value - std::floor(value);
}

/// A number from 0 to 1 that looks random but is always the same for the same seed.
inline double noise(double seed) {
    return fractionOf(std::sin(12.9898 * seed + 78.233) * 43758.5453);
}

/// Rises softly from 0 to 1, and stays there beyond.
inline double smoothstep(double part) {
    const double v = std::clamp(part, 0., 1.);
    return v * v * (3 - 2 * v);
}

} // namespace vebo
