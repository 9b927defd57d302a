#include "skills/desktop/note_file.h"

#include "skills/free_path.h"

namespace vebo {

Result<QString> writeNote(const QString &folder, const QString &text, const QString &title) {
    QString name = safeFileName(title);
    if (name.isEmpty())
        name = safeFileName(text);
    return writeNewFile(folder, name.isEmpty() ? "Vebo" : name, ".txt", text.toUtf8() + '\n');
}

} // namespace vebo
