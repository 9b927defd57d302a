#pragma once

#include "developer/pages/named_states.h"

namespace vebo {

/// The pages of the settings, of the set-up and of the first launch.
std::vector<NamedState> settingsStates();

} // namespace vebo
