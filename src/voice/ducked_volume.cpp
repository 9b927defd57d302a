#include "voice/ducked_volume.h"

namespace vebo {

void DuckedVolume::lower() {
    if (isLowered_)
        return;
    if (!users_) {
        const std::optional<double> volume = control_.volume();
        if (!volume || *volume <= control_.inaudible)
            return;
        users_ = volume;
    }
    isLowered_ = true;
    fading_.start(fade(control_.lowered(*users_)));
}

void DuckedVolume::restore() {
    if (std::exchange(isLowered_, false))
        fading_.start(fadeBack());
}

void DuckedVolume::restoreAtOnce() {
    fading_.stop();
    isLowered_ = false;
    if (const auto volume = std::exchange(users_, std::nullopt)) {
        control_.setVolume(*volume);
        control_.release();
    }
}

Task<> DuckedVolume::fade(double target) {
    constexpr int steps = 4;
    const double start = control_.volume().value_or(*users_);
    for (int step = 1; step <= steps; ++step) {
        if (step > 1)
            co_await clock_.pause(50ms);
        control_.setVolume(start + (target - start) * step / steps);
    }
}

Task<> DuckedVolume::fadeBack() {
    co_await fade(*users_);
    users_.reset();
    control_.release();
}

} // namespace vebo
