#pragma once

#include "developer/pages/named_states.h"

namespace vebo {

/// The pages of the open notch with something on them.
std::vector<NamedState> pageStates();

} // namespace vebo
