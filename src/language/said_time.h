#pragma once

#include "language/when.h"

/// Whether a time is another one than the user has said. Whoever names none leaves it open.
namespace vebo::SaidTime {

/// "Wake me at seven" isn't for three, and "on Friday" isn't today.
bool isOther(const QString &said, const When &when, QDate today);
/// "A timer for five minutes" isn't for an hour.
bool isOther(const QString &said, int seconds);
/// "In 15", "ten'll do", "in an hour, ten minutes before that"
bool isSaid(const QString &said, int seconds);

} // namespace vebo::SaidTime
