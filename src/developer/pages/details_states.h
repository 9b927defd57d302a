#pragma once

#include "developer/pages/named_states.h"

namespace vebo {

/// States of the window with the long form of a live answer.
std::vector<NamedState> detailsStates();

} // namespace vebo
