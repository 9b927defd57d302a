#pragma once

#include <optional>

#include <QStringList>

/// Which of an agent's options the user has named.
namespace vebo::OptionMatcher {

/// "the second", "first and last", "all", a label or something like it, and nothing more. Gives the
/// options' places in the list, in the order in which they were named.
QList<int> match(const QString &spoken, const QStringList &options);

/// Whether they name an option, but may mean another one: "one" beside "Keep one", "the photos"
/// beside "Old photos" and "New photos".
bool isUnclear(const QString &spoken, const QStringList &options);

/// The one option that is itself named like a refusal: "No, keep it" for "no".
std::optional<int> matchRefusal(const QString &spoken, const QStringList &options);

} // namespace vebo::OptionMatcher
