/*
 * Turns the files of a folder into tracks with tags, plays and favourites, and keeps the list in
 * memory. A reading lists the files in another thread, takes over the tracks whose files are
 * unchanged, has the tags of the others read, and lastly adds the history and builds the names.
 * Callers who ask during a reading wait for that same one. Changes to favourites and plays go to
 * the history first and are then copied into the kept list.
 */
#include "skills/music/music_library.h"

#include <QFileInfo>
#include <QRegularExpression>

#include "base/log.h"
#include "base/worker.h"
#include "platform/music_files.h"
#include "skills/music/music_folder.h"

namespace vebo {

/// A track for each file that exists: the known one while the file is the same, else one that has
/// no name yet.
static Tracks withKnown(const QStringList &files, const Tracks &known) {
    // `known` must be sorted by id for the binary search, and the result keeps the order of
    // `files`.
    Tracks tracks;
    for (const QString &path : files) {
        const QFileInfo file(path);
        if (!file.isFile())
            continue;
        // Unlike the modification time, this one also moves when an older file is copied over with
        // its times preserved.
        const qint64 changedAt = file.metadataChangeTime().toMSecsSinceEpoch();
        const auto old = std::ranges::lower_bound(known, path, {}, &LibraryTrack::id);
        const bool isSame = old != known.end() && old->id == path && old->changedAt == changedAt;
        tracks += isSame ? *old : LibraryTrack{.id = path, .changedAt = changedAt};
    }
    return tracks;
}

/// What its place says of a song: "Artist/Album/03 - Title.mp3".
static MusicTags tagsFromPath(const QString &path, const QString &folder) {
    // Takes the number off "03 - Title", "3. Title" and "07 Title", but leaves "99 Title" alone:
    // without a dash or dot, just a leading zero marks a track number.
    static const QRegularExpression number(R"(^(\d{1,3}\s*[-.]\s+|0\d\s+)(?=\S))");
    const QString name = QFileInfo(path).completeBaseName().replace('_', ' ').remove(number);
    QStringList folders;
    // The last section is the file itself. A song directly in the folder, or outside it, gets no
    // artist or album from here.
    if (path.startsWith(folder + '/'))
        folders = path.sliced(folder.size()).section('/', 0, -2).split('/', Qt::SkipEmptyParts);
    return {.title = name.simplified(), .artist = folders.value(0), .album = folders.value(1)};
}

static Tracks withTags(Tracks tracks, const QList<MusicTags> &tags, const QString &folder) {
    QSet<QString> names; // many songs have the same, which is kept once
    const auto either = [&](const QString &tag, const QString &guess) {
        return *names.insert(tag.isEmpty() ? guess : tag);
    };
    for (qsizetype next = 0; LibraryTrack & track : tracks) {
        if (!track.name.isEmpty())
            continue;
        // `tags` has one entry for each unnamed track, in the same order as `describe` collected
        // them, so the index moves on only here.
        const MusicTags own = tags.value(next++);
        const MusicTags guessed = tagsFromPath(track.id, folder);
        track.name = either(own.title, guessed.title);
        track.artist = either(own.artist, guessed.artist);
        track.album = either(own.album, guessed.album);
        track.genre = either(own.genre, {});
        // Where the tags couldn't be read at all there is no entry, which says nothing about the
        // sound.
        track.isDamaged = next <= tags.size() && !own.hasSound;
    }
    return tracks;
}

Task<Tracks> MusicLibrary::tracks() {
    if (tracks_.isEmpty() || clock_.uptime() - readAt_ >= 6h)
        return freshTracks();
    return ready(tracks_);
}

Task<Tracks> MusicLibrary::freshTracks() {
    // A copy, as the vector may grow or be emptied during the wait. It is queued before the
    // reading starts, so that the reading is sure to find it.
    const Completion<> done = waiting_.emplace_back();
    if (!reading_.isRunning())
        reading_.start(read());
    co_await done;
    co_return tracks_;
}

Task<> MusicLibrary::read() {
    tracks_ = co_await describe(
        co_await inThread([folder = folder_] { return MusicFolder::songs(folder); }));
    history().annotate(tracks_);
    // Finished before the waiting callers are told, so that names() fits the tracks they get.
    names_ = co_await inThread([tracks = tracks_] { return MusicNames(tracks); });
    readAt_ = clock_.uptime();
    for (const Completion<> &done : std::exchange(waiting_, {}))
        done.complete();
}

// Tracks that aren't in the kept list come back without plays or favourites, as the history isn't
// asked here.
Task<Tracks> MusicLibrary::describe(QStringList files) {
    const Tracks tracks =
        co_await inThread([files, known = tracks_] { return withKnown(files, known); });
    QStringList unknown;
    for (const LibraryTrack &track : tracks)
        if (track.name.isEmpty())
            unknown += track.id;
    const Result<QList<MusicTags>> tags = co_await MusicFiles::tags(clock_, unknown);
    if (!tags)
        qCWarning(musicLog) << "no tags are read:" << tags.error().message;
    co_return co_await inThread([tracks, tags = tags.value_or(QList<MusicTags>()),
                                 folder = folder_] { return withTags(tracks, tags, folder); });
}

Result<> MusicLibrary::setFavorite(const QString &id, bool isFavorite) {
    TRY(history().setFavorite(id, isFavorite));
    // The kept list holds copies of the history's values and would otherwise show the old ones
    // until the next reading.
    history().annotate(tracks_);
    return {};
}

void MusicLibrary::countPlay(const QString &id) {
    if (!history().countPlay(id))
        qCInfo(musicLog) << "a play is counted only until Vebo ends";
    history().annotate(tracks_);
}

// Made at the first use, because its constructor reads the file.
ListeningHistory &MusicLibrary::history() {
    return history_ ? *history_ : history_.emplace();
}

} // namespace vebo
