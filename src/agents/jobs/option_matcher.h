#pragma once

#include <QStringList>

/// Which of an agent's options the user has named.
namespace vebo::OptionMatcher {

/// "the second", "first and last", "all", a label or something like it. Gives the options' places
/// in the list, in the order in which they were named.
QList<int> match(const QString &spoken, const QStringList &options);

} // namespace vebo::OptionMatcher
