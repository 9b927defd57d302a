#pragma once

#include <optional>

#include "language/intent.h"
#include "language/words.h"

/// What can be turned on and off.
namespace vebo::sentences::Switches {

bool isOne(const Words &words);
/// Nothing for what can only be turned off, such as the screen.
std::optional<Intent> turn(const Words &name, bool on);

} // namespace vebo::sentences::Switches
