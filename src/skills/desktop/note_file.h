#pragma once

#include <QStandardPaths>

#include "base/error.h"
#include "skills/free_path.h"

namespace vebo {

/// Where notes are kept.
inline QString notesFolder() {
    return QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation) + "/Vebo";
}

/// Writes the text into a new file in the folder and gives its path. It is called after the title,
/// or else after the text's first words. For a thread of its own.
inline Result<QString> writeNote(const QString &folder, const QString &text, const QString &title) {
    QString name = safeFileName(title);
    if (name.isEmpty())
        name = safeFileName(text);
    return writeNewFile(folder, name.isEmpty() ? "Vebo" : name, ".txt", text.toUtf8() + '\n');
}

} // namespace vebo
