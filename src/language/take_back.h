#pragma once

#include "language/words.h"

namespace vebo {

/// "Undo that", "non serve più, toglilo": what Vebo has just done is to be undone.
bool asksToTakeBack(const Words &said);

} // namespace vebo
