#pragma once

#include <QStringList>

/// The commands of a developer's usual work: reading, building, testing, formatting, and what git
/// does here without losing anything.
namespace vebo::HarmlessCommands {

/// Commands with all that they read from others, after the folder in which they run.
struct Judgement {
    QStringList others; ///< what isn't one of them; all of a text that can't be read
    QStringList deeds;  ///< and what does more than look, without the texts that it writes down
};
Judgement judge(const QString &text, const QString &folder = {});

/// Whether an SQL statement only reads.
bool onlySelects(const QString &statement);

} // namespace vebo::HarmlessCommands
