#pragma once

#include <optional>

#include <QStringList>

namespace vebo {

/// One program with its words, wherever it stands in a text for the shell.
struct ShellCommand {
    /// Stands for what only the shell will know, such as "$file" or "$(date)".
    static constexpr QChar computed{0xFFFC};

    QString text;        ///< as it stands there
    QStringList words;   ///< without quotes
    QStringList read;    ///< files that it gets as its input
    QStringList written; ///< files that get its output
};

/// All commands in a text, those in brackets, loops and "$(…)" too. Nothing when the text has
/// something whose sense can't be told from it, or that agents hardly ever write.
std::optional<QList<ShellCommand>> readShell(const QString &text);

} // namespace vebo
