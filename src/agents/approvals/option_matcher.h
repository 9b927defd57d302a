#pragma once

#include <QStringList>

/// Which of an agent's options the user has named.
namespace vebo::OptionMatcher {

/// "the second", "first and last", "all", or a whole label as it sounds, and nothing more. Gives
/// the options' places in the list, in the order in which they were named.
QList<int> match(const QString &spoken, const QStringList &options, const QString &question = {});

/// Whether they name options, but may mean something else: "one" beside "Keep one", "two" after
/// "How many copies?", "the last one" beside "All of them".
bool isUnclear(const QString &spoken, const QStringList &options, const QString &question);

/// How many texts hold these words, such as "no": "No, keep it", "No backup".
qsizetype countHolding(const QString &spoken, const QStringList &texts);

} // namespace vebo::OptionMatcher
