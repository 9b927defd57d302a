#pragma once

#include "language/words.h"

namespace vebo {

/// "what song is this?"
bool asksWhatPlays(const Words &said);

} // namespace vebo
