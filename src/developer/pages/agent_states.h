#pragma once

#include "developer/pages/named_states.h"

namespace vebo {

/// Terminal sessions and the phone.
std::vector<NamedState> agentStates();

} // namespace vebo
