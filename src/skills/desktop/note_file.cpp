/*
 * Keeps notes as UTF-8 text files in a folder of their own among the user's documents, named after
 * the title, else the text, else “Vebo”.
 */
#include "skills/desktop/note_file.h"

#include <QStandardPaths>

#include "skills/free_path.h"

namespace vebo {

QString notesFolder() {
    return QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation) + "/Vebo";
}

Result<QString> writeNote(const QString &folder, const QString &text, const QString &title) {
    QString name = safeFileName(title);
    if (name.isEmpty())
        name = safeFileName(text);
    return writeNewFile(folder, name.isEmpty() ? "Vebo" : name, ".txt", text.toUtf8() + '\n');
}

} // namespace vebo
