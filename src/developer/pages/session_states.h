#pragma once

#include "developer/pages/named_states.h"

namespace vebo {

/// The history, and past sessions.
std::vector<NamedState> sessionStates();

} // namespace vebo
