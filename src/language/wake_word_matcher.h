#pragma once

#include <optional>

#include <QStringList>

/// Finds out whether somebody calls Vebo by its name, and what they say after it. Recognisers don't
/// know the name and write it in many ways.
namespace vebo::WakeWordMatcher {

/// How the name is said, as hints for a recogniser.
const QStringList &contextualStrings();

/// What follows the name, wherever that stands; nothing when it doesn't occur. A word that only
/// sounds like it counts after something like "hey" at the start.
std::optional<QString> match(const QString &text);

/// The text without the name, or a call by it, at its start.
QString stripLeading(const QString &text);

/// Whether somebody is called by the name, or says it among their first words: people's talk is
/// easily misheard for a name in its middle.
bool isAddressed(const QString &text);

/// A word like "hey".
bool isCallWord(const QString &word);

/// The strictest test: the name, or what sounds like it, directly after a word like "hey".
bool isCalled(const QString &text);

} // namespace vebo::WakeWordMatcher
