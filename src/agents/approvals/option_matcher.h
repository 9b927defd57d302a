#pragma once

#include <QStringList>

/// Which of an agent's options the user has named.
namespace vebo::OptionMatcher {

/// "the second", "first and last", "all", or a whole label as it sounds, and nothing more. Gives
/// the options' places in the list, in the order in which they were named.
QList<int> match(const QString &spoken, const QStringList &options);

/// Whether they name an option, but may mean another one: "one" beside "Keep one".
bool isUnclear(const QString &spoken, const QStringList &options);

/// Whether an option holds these words, such as "no": "No, keep it", or "No backup".
bool isPartOfOne(const QString &spoken, const QStringList &options);

} // namespace vebo::OptionMatcher
