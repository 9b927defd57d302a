#pragma once

#include <memory>

#include "base/clock.h"

namespace vebo {

/// The time since the last input, where Wayland's compositor tells of pauses (ext-idle-notify), as
/// Plasma's does.
class InputPauses {
public:
    InputPauses();
    ~InputPauses();

    /// 0 during the input, and where that isn't known.
    milliseconds length() const;

private:
    struct Connection;
    std::unique_ptr<Connection> connection_;
};

} // namespace vebo
