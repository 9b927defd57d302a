#pragma once

#include "language/words.h"

namespace vebo {

/// "Silence", "thanks, I got it", "lo so già": with them people end what is being read to them.
bool hasHeardEnough(const Words &said);

} // namespace vebo
