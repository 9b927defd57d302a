#pragma once

#include "base/clock.h"

namespace vebo {

/// A volume that is turned down for a while and then put back to where the user had it, in short
/// fades. What the user has changed meanwhile stays.
class DuckedVolume {
public:
    static constexpr int steps = 4; ///< of a fade

    struct Control {
        std::function<std::optional<double>()> volume; ///< nothing when it can't be told
        std::function<void(double)> setVolume;
        double inaudible = 0; ///< nothing is gained by turning this down
        std::function<double(double)> lowered;
        /// It is about to be turned down from the one volume to the other.
        std::function<void(double, double)> begin = [](double, double) {};
        std::function<void()> release = [] {}; ///< after it has been put back
        /// `volume` gives what was set, but for this, until somebody else changes it.
        double rounding = 0;
    };

    DuckedVolume(Clock &clock, Control control)
        : clock_(clock)
        , control_(std::move(control)) {}

    bool isLowered() const { return isLowered_; }

    void lower();
    void restore();
    void restoreAtOnce();

private:
    void set(double volume);
    bool wasChanged() const;
    Task<> fade(double target);
    Task<> fadeBack();

    Clock &clock_;
    Control control_;
    bool isLowered_ = false;
    std::optional<double> users_; ///< from when it is turned down until it is back there
    std::optional<double> set_;   ///< the last volume that was set
    TaskSlot fading_;
};

} // namespace vebo
