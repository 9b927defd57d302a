#pragma once

#include <algorithm>
#include <chrono>
#include <cmath>
#include <numeric>
#include <span>
#include <vector>

#include <QList>

namespace vebo {

/// A piece of sound as Vebo hears it: one channel, 16,000 samples a second, from -1 to 1. Copies
/// share their samples.
using AudioBuffer = QList<float>;

inline constexpr int audioRate = 16000;

/// How long so many samples last.
constexpr std::chrono::milliseconds soundLength(qsizetype samples) {
    return std::chrono::milliseconds(samples * 1000 / audioRate);
}

/// How loud it is: the root mean square.
inline float level(std::span<const float> sound) {
    const float sum = std::inner_product(sound.begin(), sound.end(), sound.begin(), 0.0F);
    return sound.empty() ? 0 : std::sqrt(sum / float(sound.size()));
}

/// The level of the quietest moments, in which nobody speaks. The very quietest varies too much.
inline float quietLevel(std::vector<float> levels) {
    const auto quiet = levels.begin() + std::ssize(levels) / 10;
    std::ranges::nth_element(levels, quiet);
    return *quiet;
}

} // namespace vebo
