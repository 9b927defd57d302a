/*
 * Reads the user's music folder without playing anything: one test writes a mix for a mood, the
 * other logs the playlists.
 */
#include "developer/self_tests/self_tests.h"

#include "assistant/assistant.h"
#include "base/enum_names.h"
#include "base/log.h"
#include "base/worker.h"
#include "developer/self_tests/report.h"
#include "skills/music/mix_builder.h"
#include "skills/music/music_folder.h"
#include "skills/music/music_library.h"
#include "skills/music/playlists.h"

namespace vebo::SelfTests {

Task<> music(Assistant &assistant, QString mood, QString folder) {
    Clock &clock = assistant.services().clock;
    MusicLibrary library(clock, MusicFolder::ofUser());
    const Tracks tracks = co_await library.tracks();
    QStringList lines;
    // The hour goes into the mix, so a run in another hour may list other tracks for the same
    // mood.
    for (const LibraryTrack &track :
         MusicMix::build(tracks, enumFromName<MusicMood>(mood), clock.now().time().hour(),
                         MusicMix::usualCount, 1))
        lines += QString("%1 — %2 [%3, %4×]")
                     .arg(track.artist, track.name, track.genre, QString::number(track.plays));
    // Counts the whole library, not just the tracks of the mix listed below it.
    const QString report = QString("library: %1 tracks\n").arg(tracks.size()) + lines.join('\n');
    writeReport(report, folder + "/music-test.txt");
}

Task<> logPlaylists() {
    // The folder is read in another thread. The closure holds its own copy of the path, so nothing
    // is shared with this one.
    const QList<LibraryPlaylist> playlists =
        co_await inThread([folder = MusicFolder::ofUser()] { return Playlists::all(folder); });
    const QStringList names = textsOf(playlists.mid(0, 6), &LibraryPlaylist::name);
    // Gives the number of all playlists, though at most six are named. The cast makes it fit %ld.
    qCInfo(musicLog, "music api: %ld playlists: %s", long(playlists.size()),
           qUtf8Printable(names.join(", ")));
}

} // namespace vebo::SelfTests
