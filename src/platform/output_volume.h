#pragma once

#include <QString>

#include "base/clock.h"

namespace vebo {

/// How loud everything is: 0 is silence, 1 is full, and the user may have gone beyond. All of it
/// answers at once.
class OutputVolume {
public:
    static std::unique_ptr<OutputVolume> ofSystem(Clock &clock);

    virtual ~OutputVolume() = default;

    /// The name of the speakers or earphones that are in use; empty where there is no sound.
    virtual QString mainOutput() = 0;
    /// Nothing when there is no such output now.
    virtual std::optional<double> volumeOf(const QString &output) = 0;
    /// This and the next give false when that can't be done.
    virtual bool setVolumeOf(const QString &output, double volume) = 0;
    virtual bool setMuted(bool muted) = 0;
    virtual bool isMuted() = 0;

    std::optional<double> volume() { return volumeOf(mainOutput()); }
    bool setVolume(double volume) { return setVolumeOf(mainOutput(), volume); }

    /// There is sound, but nobody can hear it.
    bool isOff() { return isMuted() || volume().value_or(1) < 0.01; }
};

} // namespace vebo
