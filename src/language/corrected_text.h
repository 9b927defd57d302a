#pragma once

#include "language/correction.h"
#include "language/words.h"

namespace vebo {

/// "Pay the gas bill", once "the gas bill" was said to correct "pay the electricity bill": only the
/// part changes that the words can stand for. Nothing when they fit nowhere.
std::optional<QString> correctedText(const FreeText &before, Words said);

/// "With Anna", "at the lake": not the whole of anything.
bool beginsPart(const Words &said);

} // namespace vebo
