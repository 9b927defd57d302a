#pragma once

#include "language/words.h"

/// What only makes sense after something that Vebo has done, shown or said.
namespace vebo {

/// "Undo that", "non serve più, toglilo", "it was better before"
bool asksToTakeBack(const Words &said);

/// "Open it", "aprilo"
bool asksToOpenIt(const Words &said);

/// "Try again", "riprova"
bool asksToTryAgain(const Words &said);

/// "What did you say?", "ripeti per favore"
bool asksOnceMore(const Words &said);

} // namespace vebo
