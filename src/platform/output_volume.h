#pragma once

#include <optional>

namespace vebo {

/// How loud everything is, from 0 to 1. All of it answers at once.
class OutputVolume {
public:
    virtual ~OutputVolume() = default;

    /// Nothing where there is no sound.
    virtual std::optional<double> volume() = 0;
    /// This and the next give false when that can't be done.
    virtual bool setVolume(double volume) = 0;
    virtual bool setMuted(bool muted) = 0;
};

} // namespace vebo
