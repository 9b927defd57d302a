#pragma once

#include <cmath>
#include <numeric>
#include <span>

#include <QList>

namespace vebo {

/// A piece of sound as Vebo hears it: one channel, 16,000 samples a second, from -1 to 1. Copies
/// share their samples.
using AudioBuffer = QList<float>;

inline constexpr int audioRate = 16000;

/// How loud it is: the root mean square.
inline float level(std::span<const float> sound) {
    const float sum = std::inner_product(sound.begin(), sound.end(), sound.begin(), 0.0F);
    return sound.empty() ? 0 : std::sqrt(sum / float(sound.size()));
}

} // namespace vebo
