#include "ui/kit/speaking_wave.h"

#include <cmath>

namespace vebo {

double SpeakingWave::barHeight(int bar, double time) const {
    // A slow wave times a fast one gives an irregular beat.
    const double beat = std::abs(std::sin(1.9 * time + bar) * std::sin(6.3 * time + 0.9 * bar));
    return (0.3 + 0.7 * beat) * 15 + 4;
}

} // namespace vebo
