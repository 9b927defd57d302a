#pragma once

#include "language/words.h"

namespace vebo {

/// "I had lunch with Bea at one", "siamo andati al cinema": what is told has been.
bool tellsOfPast(const Words &said);

} // namespace vebo
