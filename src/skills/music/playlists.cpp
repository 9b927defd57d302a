/*
 * Reads and writes playlists as text, one song to a line. line() turns a path into an entry and
 * pathIn() turns an entry back into a path, so a change to one usually needs the other. Nothing is
 * kept between calls: each goes to the disk again.
 */
#include "skills/music/playlists.h"

#include <QDir>
#include <QStringDecoder>
#include <QUrl>

#include "base/characters.h"
#include "base/text.h"
#include "language/project_names.h"
#include "skills/free_path.h"
#include "skills/music/music_folder.h"

namespace vebo::Playlists {

static LibraryPlaylist at(const QString &path) {
    return {path, QFileInfo(path).completeBaseName()};
}

static QStringList namesOf(const QList<LibraryPlaylist> &playlists) {
    return textsOf(playlists, &LibraryPlaylist::name);
}

/// Relative where it can be, so that the folder may be moved or copied.
static QByteArray line(const QString &song, const QString &folder) {
    // A line break in the name would split the entry in two. As a URL it is percent-encoded, and
    // pathIn() knows it by its “file:”.
    if (song.contains('\n') || song.contains('\r'))
        return QUrl::fromLocalFile(song).toEncoded() + '\n';
    const QString path = song.startsWith(folder + '/') ? song.sliced(folder.size() + 1) : song;
    // songs() skips lines that start with # and trims spaces, so “#1.mp3” is written as
    // “./#1.mp3”. The path must not be empty, as front() needs a character.
    const bool looksLikeAPath = !path.startsWith('#') && !path.front().isSpace();
    return (looksLikeAPath ? path : "./" + path).toUtf8() + '\n';
}

static QString pathIn(const QString &line, const QDir &folder) {
    if (line.startsWith("file:"))
        return QUrl(line).toLocalFile();
    // A backslash may be part of a real name, so the line is tried as it stands. Only if there is
    // no such file does “Rock\a.mp3” become “Rock/a.mp3”.
    const QString path = folder.exists(line) ? line : QString(line).replace('\\', '/');
    return QDir::cleanPath(folder.filePath(path));
}

QList<LibraryPlaylist> all(const QString &folder) {
    QList<LibraryPlaylist> playlists;
    for (const QString &path : MusicFolder::playlists(folder))
        playlists += at(path);
    return playlists;
}

std::optional<LibraryPlaylist> find(const QString &folder, const QString &spoken,
                                    double threshold) {
    const QList<LibraryPlaylist> playlists = all(folder);
    // The match is an index, which is why the names have to keep the order of the playlists.
    const auto best = ProjectNames::best(spoken, namesOf(playlists), threshold);
    return best ? std::optional(playlists[*best]) : std::nullopt;
}

QStringList songs(const LibraryPlaylist &playlist) {
    // 16 MiB; what lies beyond isn't read. A file that can't be opened gives no songs and no
    // error.
    constexpr qint64 mostBytes = 16 << 20;
    QFile file(playlist.id);
    const QByteArray bytes = file.open(QFile::ReadOnly) ? file.read(mostBytes) : QByteArray();
    const QDir folder = QFileInfo(playlist.id).dir();
    QStringList paths;
    for (const QByteArray &entry : bytes.split('\n')) {
        // A new decoder for each line, so that one line in Latin-1 doesn't change how the others
        // are read.
        QStringDecoder utf8(QStringDecoder::Utf8);
        const QString decoded = utf8(entry);
        // Older players write Latin-1.
        const QString text = (utf8.hasError() ? QString::fromLatin1(entry) : decoded).trimmed();
        const bool isStream = text.contains("://") && !text.startsWith("file:");
        if (!text.startsWith('#') && !isStream && MusicFolder::isSong(text))
            paths += pathIn(text, folder);
    }
    return paths;
}

Result<LibraryPlaylist> create(const QString &folder, const QString &name,
                               const QStringList &songs) {
    const QString safe = safeFileName(name);
    const QString wanted = safe.isEmpty() ? "Playlist" : capitalized(safe);
    // Any other of this name, in whatever folder, could not be told from it by voice.
    const QStringList taken = namesOf(all(folder));
    QString free = wanted;
    // Upper and lower case count as the same: with “mare” and “Mare 2” taken, a new “Mare” becomes
    // “Mare 3”.
    for (int number = 2; taken.contains(free, Qt::CaseInsensitive); ++number)
        free = wanted + ' ' + QString::number(number);
    QByteArray bytes = "#EXTM3U\n";
    for (const QString &song : songs)
        bytes += line(song, folder);
    return at(TRY(writeNewFile(folder, free, ".m3u8", bytes)));
}

Result<> append(const LibraryPlaylist &playlist, const QString &song) {
    QFile file(playlist.id);
    // A playlist deleted meanwhile isn't made anew. Without a buffer, a full disk shows in what
    // write() returns and not later, on closing.
    if (!file.open(QFile::ReadWrite | QFile::ExistingOnly | QFile::Unbuffered))
        return failure(Error::Code::refused, file.errorString());
    const QByteArray old = file.readAll();
    // Reading has left the position at the end, so this is appended. If the last line was never
    // ended, a line break comes first, or the two entries would run together.
    const QByteArray added = (old.isEmpty() || old.endsWith('\n') ? "" : "\n") +
                             line(song, QFileInfo(playlist.id).path());
    if (file.write(added) == added.size())
        return {};
    // Kept before resize(), which may set another error. Cutting back to the old size removes
    // whatever part was written.
    const QString reason = file.errorString();
    file.resize(old.size());
    return failure(Error::Code::unavailable, reason);
}

} // namespace vebo::Playlists
