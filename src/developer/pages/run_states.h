#pragma once

#include "developer/pages/named_states.h"

namespace vebo {

/// What a run of an agent shows and asks.
std::vector<NamedState> runStates();

} // namespace vebo
