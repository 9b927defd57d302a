/*
 * Finds free file names, makes text fit to be one, and writes new files without replacing what
 * exists. writeNewFile takes its path from freePath, but relies on NewOnly when opening, since
 * another program may take the name in between. It uses the name as given, so free text has to go
 * through safeFileName first.
 */
#include "skills/free_path.h"

#include <QDir>

#include "base/characters.h"

namespace vebo {

QString freePath(const QString &folder, const QString &name, const QString &ending) {
    QString path = folder + '/' + name + ending;
    // A link that leads nowhere stands there, too.
    const auto isTaken = [&] { return QFileInfo::exists(path) || QFileInfo(path).isSymLink(); };
    for (int number = 2; isTaken(); ++number)
        path = folder + '/' + name + ' ' + QString::number(number) + ending;
    return path;
}

QString safeFileName(QString text) {
    for (QChar &character : text)
        if (character == '/' || character.category() == QChar::Other_Control)
            character = ' ';
    text = text.simplified();
    // Each dot removed may bring a space or another dot to the front: ". .a" becomes "a".
    while (text.startsWith('.') || text.startsWith(' '))
        text.remove(0, 1);
    constexpr qsizetype longest = 40;
    if (const QString cut = firstCharacters(text, longest); cut != text) {
        // If a space follows the cut, the last word is whole and stays. Otherwise the text goes
        // back to its last space, or is cut inside a word that has none before it.
        const qsizetype wordEnd = text[cut.size()] == ' ' ? cut.size() : cut.lastIndexOf(' ');
        text = wordEnd > 0 ? cut.first(wordEnd) : cut;
    }
    // Even 40 characters can exceed this, as one may take many bytes. Whole characters are
    // dropped, so that none is split.
    constexpr qsizetype mostBytes = 200; // of 255, with room for a number and the ending
    while (text.toUtf8().size() > mostBytes)
        text = firstCharacters(text, characterCount(text) - 1);
    return text.trimmed();
}

Result<QString> writeNewFile(const QString &folder, const QString &name, const QString &ending,
                             const QByteArray &bytes) {
    QDir().mkpath(folder);
    QFile file(freePath(folder, name, ending));
    if (!file.open(QFile::WriteOnly | QFile::NewOnly | QFile::Unbuffered))
        return failure(Error::Code::refused, file.errorString());
    // Unbuffered, since a file with bytes that it can't get rid of is not removed.
    if (file.write(bytes) != bytes.size()) {
        // Read before remove(), which may reset the error.
        const QString reason = file.errorString();
        file.remove();
        return failure(Error::Code::unavailable, reason);
    }
    return file.fileName();
}

} // namespace vebo
