#pragma once

#include "language/words.h"

namespace vebo {

/// "What did you say?", "ripeti per favore"
bool asksOnceMore(const Words &said);

} // namespace vebo
