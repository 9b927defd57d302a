#pragma once

#include <optional>

#include <QStringList>

namespace vebo {

/// One program with its words, from a text for the shell.
struct ShellCommand {
    QString text;         ///< as it stands there
    QStringList words;    ///< without quotes
    QStringList read;     ///< files that it gets as its input
    QStringList written;  ///< files that get its output, in place of what is in them
    QStringList appended; ///< those that get it at their end
    bool isPiped = false; ///< the next command gets its output
};

/// The commands in a text that has only plain ones, with quotes, pipes and files, one after
/// another. Nothing for any other text, as what it does can't be told from its words.
std::optional<QList<ShellCommand>> readShell(const QString &text);

/// One command of these words, with quotes where a shell would take them for something else.
QString shellText(const QStringList &words);

} // namespace vebo
