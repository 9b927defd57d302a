#pragma once

#include <functional>

#include "base/clock.h"

namespace vebo {

/// Tells the time since the last input, where Wayland's compositor tells of pauses
/// (ext-idle-notify), as Plasma's does; 0 during the input, and where that isn't known.
std::function<milliseconds()> timeSinceInput();

} // namespace vebo
