#include "ui/kit/waveform.h"

#include <cmath>

namespace vebo {

double Waveform::barHeight(int bar, double time, double level, double weight) {
    const double ripple = 0.6 + 0.4 * std::sin(9 * time + 1.3 * bar);
    return ripple * std::max(level, 0.1) * weight * 15 + 4;
}

double Waveform::barHeight(int bar, double time) const {
    return barHeight(bar, time, meter_ ? meter_->level() : 0, weights_.value(bar));
}

} // namespace vebo
