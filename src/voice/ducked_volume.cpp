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
        set_.reset();
        control_.begin(*users_, control_.lowered(*users_));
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
        if (!wasChanged())
            set(*volume);
        control_.release();
    }
}

void DuckedVolume::set(double volume) {
    control_.setVolume(volume);
    set_ = volume;
}

bool DuckedVolume::wasChanged() const {
    const std::optional<double> volume = control_.volume();
    return volume && set_ && std::abs(*volume - *set_) > control_.rounding;
}

Task<> DuckedVolume::fade(double target) {
    const double start = control_.volume().value_or(*users_);
    for (int step = 1; step <= steps; ++step) {
        if (step > 1)
            co_await clock_.pause(50ms);
        if (wasChanged())
            co_return;
        set(start + (target - start) * step / steps);
    }
}

Task<> DuckedVolume::fadeBack() {
    co_await fade(*users_);
    users_.reset();
    control_.release();
}

} // namespace vebo
