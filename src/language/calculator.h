#pragma once

#include <QString>

#include <optional>

#include "base/text.h"

/// Computes what a brain asks for, so that a spoken number is exact and never invented.
namespace vebo::Calculator {

/// The value of "2 + 3 × 4" or "200 * 10%"; absent unless the whole text is a valid expression
/// of reasonable length with a finite value.
std::optional<double> evaluate(QStringView expression);

/// The number as people write it: up to 4 decimals, no grouping, "2,5" in Italian.
QString format(double value, Language language);

} // namespace vebo::Calculator
