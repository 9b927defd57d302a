#include "skills/desktop/note_file.h"

#include <QDir>

#include "base/characters.h"
#include "skills/free_path.h"

namespace vebo {

namespace {

/// Without what a file's name can't hold, or what would hide the file.
QString fileName(QString text) {
    for (QChar &character : text)
        if (character == '/' || character.category() == QChar::Other_Control)
            character = ' ';
    text = text.simplified();
    while (text.startsWith('.') || text.startsWith(' '))
        text.remove(0, 1);
    text = firstCharacters(text, 40);
    constexpr qsizetype mostBytes = 200; // of 255, with room for a number and the ending
    while (text.toUtf8().size() > mostBytes)
        text = firstCharacters(text, characterCount(text) - 1);
    return text.trimmed();
}

} // namespace

Result<QString> writeNote(const QString &folder, const QString &text, const QString &title) {
    QString name = fileName(title);
    if (name.isEmpty())
        name = fileName(text);
    const QByteArray bytes = text.toUtf8() + '\n';
    QDir().mkpath(folder);
    QFile file(freePath(folder, name.isEmpty() ? "Vebo" : name, ".txt"));
    if (!file.open(QFile::WriteOnly | QFile::NewOnly))
        return failure(Error::Code::refused, file.errorString());
    // A full disk may be noticed only when the file is written out.
    if (file.write(bytes) != bytes.size() || !file.flush() || file.size() != bytes.size()) {
        const QString reason = file.errorString();
        QFile::remove(file.fileName()); // file.remove() gives up when closing fails too
        return failure(Error::Code::unavailable, reason);
    }
    return file.fileName();
}

} // namespace vebo
