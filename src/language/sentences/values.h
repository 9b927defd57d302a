#pragma once

#include <optional>

#include "language/words.h"

/// What stands in the slots, as intents hold it.
namespace vebo::sentences {

/// "january 5th", "the 3rd"
bool isDate(const Words &words);

/// A day as DayPhrase reads it: "tomorrow" of "tomorrow morning", "stasera" of "questa sera".
std::optional<QString> dayNamed(const Words &words);

/// "30", "trenta", "half": from 0 to 100.
std::optional<int> levelNamed(const Words &words);

} // namespace vebo::sentences
