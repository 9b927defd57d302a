#pragma once

#include <optional>

#include <QStringList>

namespace vebo {

/// The place of the name that the user said best, the shortest one of equals; nothing when none
/// scores at least the threshold, from 0 to 1. "The cake timer" may be called "cake".
std::optional<qsizetype> bestName(const QString &spoken, const QStringList &names,
                                  double threshold);

/// "Sue" of "my reminder about Sue".
QString withoutKind(const QString &spoken);

/// The only name of which every word was said: "the grocery list" is "Groceries".
std::optional<qsizetype> nameWithin(const QString &spoken, const QStringList &names);

} // namespace vebo
