#pragma once

#include <optional>

namespace vebo {

class OutputVolume;

/// Switches the sound on while an alarm rings, and off again. Whoever turns it off meanwhile has
/// the last word.
class AlarmSound {
public:
    explicit AlarmSound(OutputVolume &volume)
        : volume_(volume) {}
    ~AlarmSound() { end(); }

    void begin();
    void end();

private:
    struct Before {
        bool isMuted = false;
        std::optional<double> volume = {}; ///< when it was too low to be heard
    };

    OutputVolume &volume_;
    std::optional<Before> before_;
};

} // namespace vebo
