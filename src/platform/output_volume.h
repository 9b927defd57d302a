#pragma once

#include <optional>

namespace vebo {

/// How loud everything is: 0 is silence, 1 is full, and the user may have gone beyond. All of it
/// answers at once.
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
