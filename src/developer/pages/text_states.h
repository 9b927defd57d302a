#pragma once

#include "developer/pages/named_states.h"

namespace vebo {

/// Answers with all that markdown can hold, and with what it shouldn't.
std::vector<NamedState> textStates();

} // namespace vebo
