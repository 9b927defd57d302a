#pragma once

#include <optional>

#include <QStringList>

/// Which field of a chat application takes the messages, and whether a text has arrived in it.
namespace vebo::ComposerHeuristics {

/// The more, the likelier; nothing for a field that is for something else. The labels are all that
/// the application says of it.
std::optional<int> score(bool isMultiLine, const QStringList &labels);

/// Whether the field holds the prompt, however the application has written its quotes and breaks.
bool promptLanded(const std::optional<QString> &value, const QString &prompt);

} // namespace vebo::ComposerHeuristics
