#pragma once

#include <QString>

#include <optional>

#include "base/text.h"

/// Computes what a brain asks for, so that a spoken number is exact and never invented.
namespace vebo::Calculator {

/// The value of "2 + 3 × 4", "15% of 80" or "80 + 15%", which adds 15 % of 80; absent unless the
/// whole text is a valid expression of reasonable length with a finite value. Numbers are plain
/// ones, such as 2500 and 1.075, but for those that stand in the user's own words: "1.250" is read
/// as their language writes it.
std::optional<double> evaluate(QStringView expression, const QString &said = {},
                               Language language = Language::english);

/// "12 per 8" of "quanto fa 12 per 8?"; absent where anything else is asked.
std::optional<QString> sumIn(const QString &question);

/// The number as people write it: up to 4 decimals, no grouping, "2,5" in Italian.
QString format(double value, Language language);

} // namespace vebo::Calculator
