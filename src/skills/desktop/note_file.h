#pragma once

#include "base/error.h"

namespace vebo {

/// Where notes are kept.
QString notesFolder();

/// Writes the text into a new file in the folder and gives its path. It is called after the title,
/// or else after the text's first words. For a thread of its own.
Result<QString> writeNote(const QString &folder, const QString &text, const QString &title);

} // namespace vebo
