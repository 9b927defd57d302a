#pragma once

#include <bitset>
#include <optional>

#include "language/words.h"

namespace vebo {

/// On which days of the week, from Monday, 1, to Sunday, 7.
using RepeatedDays = std::bitset<8>;

/// "every day", "ogni lunedì", "on weekdays but Friday"; nothing where no repetition is asked for,
/// or where something else is said too.
std::optional<RepeatedDays> repeatedDays(const Words &words);
/// Whether they tell anywhere that something happens again and again: "I get up at six every day"
bool namesRepetition(const Words &words);

} // namespace vebo
