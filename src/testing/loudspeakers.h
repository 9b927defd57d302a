#pragma once

#include <chrono>
#include <optional>

#include "system/process/child_process.h"

namespace vebo {

/// What can be heard from the loudspeakers of the private desktop.
class Loudspeakers {
public:
    using Time = std::chrono::steady_clock::time_point;

    /// Returns when it hears, be it silence.
    Loudspeakers();

    std::optional<Time> firstSound, lastSound; ///< reset them as you like

private:
    void hear(const QByteArray &samples);

    ChildProcess recorder_;
    bool hears_ = false;
};

} // namespace vebo
