/*
 * Finds songs and playlists by the endings of their names and copies new songs into the music
 * folder. Both listings share one recursive walk, and `add` uses the song listing to look for a
 * copy that is already there. Everything is read from disk at each call, with nothing kept between
 * calls.
 */
#include "skills/music/music_folder.h"

#include <QDirIterator>
#include <QStandardPaths>

#include "base/content_of.h"
#include "skills/free_path.h"

namespace vebo::MusicFolder {

static bool endsWithOneOf(const QString &path, std::initializer_list<const char *> endings) {
    return std::ranges::any_of(endings, [&](const char *ending) {
        return path.endsWith(QLatin1StringView(ending), Qt::CaseInsensitive);
    });
}

static bool isPlaylist(const QString &path) {
    return endsWithOneOf(path, {".m3u", ".m3u8"});
}

static QStringList walk(const QString &folder, bool (*isWanted)(const QString &)) {
    QStringList paths;
    // A relative or empty path would be looked up from the program's working directory.
    if (!QDir::isAbsolutePath(folder))
        return paths;
    QDirIterator files(folder, QDir::Files,
                       QDirIterator::Subdirectories | QDirIterator::FollowSymlinks);
    while (files.hasNext())
        if (const QString path = files.next(); isWanted(path))
            paths += path;
    // This is QString's own order, by which MusicLibrary later searches its tracks.
    paths.sort();
    return paths;
}

QString ofUser() {
    const QString folder =
        QDir::cleanPath(QStandardPaths::writableLocation(QStandardPaths::MusicLocation));
    // The home folder stands for one that the user has removed.
    return folder == QDir::homePath() ? folder + "/Music" : folder;
}

bool isSong(const QString &path) {
    return endsWithOneOf(path, {".mp3", ".flac", ".ogg", ".oga", ".opus", ".wav", ".m4a"});
}

QStringList songs(const QString &folder) {
    return walk(folder, isSong);
}

QStringList playlists(const QString &folder) {
    return walk(folder, isPlaylist);
}

Result<QString> add(const QString &folder, const QString &song) {
    const QFileInfo original(song);
    const QByteArray content = contentOf(song);
    // Empty content is refused, whether the song couldn't be read or holds nothing.
    if (content.isEmpty())
        return failure(Error::Code::unavailable, {});
    // Sizes are compared first, so that just the files of equal length are read whole. A copy
    // counts under whatever name it has.
    for (const QString &other : songs(folder))
        if (QFileInfo(other).size() == content.size() && contentOf(other) == content)
            return other;
    // "a.b.mp3" is split into "a.b" and ".mp3", so dots within the title survive.
    return writeNewFile(folder, original.completeBaseName(), '.' + original.suffix(), content);
}

} // namespace vebo::MusicFolder
