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

/// The days in a whole request: "every day" of "remind me every day to take my pills". None where
/// it has several.
Words repetitionIn(const Words &request);

} // namespace vebo
