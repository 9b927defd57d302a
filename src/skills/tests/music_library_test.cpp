/*
 * Checks the music library against song files and playlists written to a temporary folder, and
 * checks search, name recognition, mixes and cover colours on data made by hand. The folder tests
 * share a fixture that gives each its own folder, clock and library, and they wait for the
 * library's tasks with runTask(). Tracks are mostly compared as joined strings of ids or tags,
 * which makes their order count as well.
 */
#include "skills/music/music_library.h"

#include <csignal>

#include <QDir>
#include <QTemporaryDir>
#include <sys/resource.h>

#include "skills/music/artwork.h"
#include "skills/music/mix_builder.h"
#include "skills/music/playlists.h"
#include "skills/music/track_search.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "testing/songs.h"

using namespace vebo;

namespace {

QString idsOf(const Tracks &tracks) {
    QStringList ids;
    for (const LibraryTrack &track : tracks)
        ids += track.id;
    return ids.join(' ');
}

struct MusicFolderTest : testing::Test {
    QString at(const QString &name) const { return folder.filePath(name); }

    ManualClock clock;
    QTemporaryDir folder;
    MusicLibrary library{clock, folder.path()};
};

TEST_F(MusicFolderTest, NamesASongByItsTagsOrElseByItsPlace) {
    // Without tags the path supplies artist, album and title: the “03 - ” is dropped and the
    // underscore becomes a space. In “99 Balloons” the number belongs to the title and stays, and
    // a song outside such folders has no artist.
    writeSong(at("Bruno/Estate/03 - Mare_calmo.wav"));
    writeSong(at("Various/x.flac"), {"Vento", "Marta", "Inverno"});
    writeSong(at("99 Balloons.ogg"));
    writeFile(at("broken.mp3"), "no music");
    writeFile(at("notes.txt"), "no music");
    // The link leads back to the folder that contains it; following it would list the songs again
    // and again.
    QFile::link(folder.path(), at("Various/loop"));
    QStringList lines;
    for (const LibraryTrack &track : runTask(library.tracks()))
        lines += QStringList{track.name, track.artist, track.album}.join('|') +
                 (track.isDamaged ? "damaged" : "");
    EXPECT_EQ(lines, QStringList({"99 Balloons||", "Mare calmo|Bruno|Estate", "Vento|Marta|Inverno",
                                  "broken||damaged"}));
}

TEST_F(MusicFolderTest, KeepsAListingForSixHoursUnlessItIsEmpty) {
    // An empty listing isn't kept, so a.wav shows up at once. The listing made then hides b.wav at
    // 6 h minus 1 s and expires at exactly 6 h.
    EXPECT_EQ(runTask(library.tracks()).size(), 0);
    writeSong(at("a.wav"));
    EXPECT_EQ(runTask(library.tracks()).size(), 1);
    writeSong(at("b.wav"));
    clock.advance(6h - 1s);
    EXPECT_EQ(runTask(library.tracks()).size(), 1);
    clock.advance(1s);
    EXPECT_EQ(runTask(library.tracks()).size(), 2);
}

TEST_F(MusicFolderTest, RemembersFavouritesAndPlays) {
    const QString song = writeSong(at("a.wav"));
    EXPECT_TRUE(library.setFavorite(song, true));
    library.countPlay(song);
    MusicLibrary nextRun(clock, folder.path());
    const LibraryTrack track = runTask(nextRun.tracks()).at(0);
    EXPECT_TRUE(track.favorited);
    EXPECT_EQ(track.plays, 1);
}

TEST_F(MusicFolderTest, APlaylistStaysInTheFolderAndOverwritesNone) {
    // These names would break a plain line-by-line playlist: a leading # marks a comment there,
    // and a line break would split the entry.
    const QStringList songs{at("#1.mp3"), at("A/è.mp3"), "/elsewhere/two\nlines.mp3"};
    writeFile(at("Lists/sera.m3u"), "mine");
    // The cases build on each other in one folder. The existing sera.m3u, though in a subfolder
    // and with another ending, makes the first new list “Sera 2” and the next “Sera 3”. Path signs
    // are dropped, and “..” leaves nothing, hence “Playlist”.
    const std::pair<const char *, const char *> cases[] = {
        {"sera", "Sera 2"}, {"sera", "Sera 3"}, {"../../x/y", "X y"}, {"..", "Playlist"}};
    for (const auto &[said, name] : cases) {
        const LibraryPlaylist playlist = Playlists::create(folder.path(), said, songs).value();
        EXPECT_EQ(playlist.id, at(QString(name) + ".m3u8"));
        EXPECT_EQ(Playlists::songs(playlist), songs);
    }
    EXPECT_EQ(contentOf(at("Lists/sera.m3u")), "mine");
}

TEST_F(MusicFolderTest, ReadsAndExtendsThePlaylistsOfOtherPlayers) {
    // Mixes a byte order mark, CRLF, backslashes, a Latin-1 ì and a file URL. The relative path is
    // resolved from Lists, so it leads to A in the folder above. The radio address and /etc/passwd
    // are skipped, being no music files. The last line has no line break, so append() must not
    // simply write on behind it.
    writeFile(at("Lists/Gym.m3u"),
              "\xEF\xBB\xBF#EXTM3U\r\n#EXTINF:1,x.mp3\r\n..\\A\\cos\xEC.mp3\r\n"
              "http://radio/live.mp3\r\n/etc/passwd\r\nfile:///a%20b.ogg");
    const LibraryPlaylist gym = Playlists::find(folder.path(), "gym", 0.85).value();
    EXPECT_TRUE(Playlists::append(gym, at("new.wav")));
    EXPECT_EQ(Playlists::songs(gym), QStringList({at("A/così.mp3"), "/a b.ogg", at("new.wav")}));
}

TEST_F(MusicFolderTest, AFullDiskLeavesNoHalfPlaylist) {
    const LibraryPlaylist old{writeFile(at("Old.m3u"), "a.mp3\n")};
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // Keeps the hard limit, since lowering it couldn't be undone without privileges. The old list
    // has 6 bytes, so another name goes past the 10.
    const rlimit tenBytes{10, before.rlim_max};
    // Writing past the limit raises SIGXFSZ, which ends the process by default; ignored, it lets
    // the write fail with an error instead.
    const auto handler = signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &tenBytes);
    const bool appended = Playlists::append(old, at("another.mp3")).has_value();
    const bool created = Playlists::create(folder.path(), "New", {at("another.mp3")}).has_value();
    // The limit holds for the whole process, so it is lifted before the checks, which may write
    // output themselves.
    setrlimit(RLIMIT_FSIZE, &before);
    signal(SIGXFSZ, handler);

    EXPECT_FALSE(appended);
    EXPECT_FALSE(created);
    EXPECT_EQ(contentOf(old.id), "a.mp3\n");
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList("Old.m3u"));
}

TEST(TrackSearch, FindsASongOrAllOfAGroup) {
    const Tracks library{{"1", "Vento del Nord (Live)", "Bruno Neri", "Dal vivo", "Rock"},
                         {"2", "Vento del Nord", "Marta Rossi", "Inverno", "Jazz"},
                         {"3", "Perché", "Marta Rossi", "Inverno", "Jazz"},
                         {"4", "Inverno", "Bruno Neri", "Estate", "Rock"},
                         {.id = "5", .name = "Rotto", .artist = "Marta Rossi", .isDamaged = true}};
    // A title beats an album, so “inverno” gives song 4, while “il disco Inverno” gives songs 2
    // and 3. The plain version beats the live one unless its artist is named: with Bruno Neri it
    // is song 1. The damaged song 5 is found by its name but left out of its artist's songs.
    const std::pair<const char *, const char *> cases[] = {{"Vento del Nord", "2"},
                                                           {"vento del", "2"},
                                                           {"vento del nor", "2"},
                                                           {"perche", "3"},
                                                           {"Marta Rossi", "2 3"},
                                                           {"marta", "2 3"},
                                                           {"qualcosa di Marta Rossi", "2 3"},
                                                           {"Bruno Neri vento del nord", "1"},
                                                           {"Vento del Nord di Bruno Neri", "1"},
                                                           {"perché by Marta", "3"},
                                                           {"inverno", "4"},
                                                           {"dal vivo", "1"},
                                                           {"some jazz", "2 3"},
                                                           {"la canzone Perché", "3"},
                                                           {"il disco Inverno", "2 3"},
                                                           {"the album Estate by Bruno", "4"},
                                                           {"Bruno Neri Estate", "4"},
                                                           {"the song called Perché", "3"},
                                                           {"rotto", "5"},
                                                           {"Luna piena", ""},
                                                           {"", ""}};
    for (const auto &[query, ids] : cases)
        EXPECT_EQ(idsOf(findTracks(query, library).tracks), ids) << query;
    EXPECT_EQ(idsOf(findTracks("Inverno", library, true).tracks), "2 3") << "and not its song";
}

TEST(MusicNames, KnowWhatTheLibraryHas) {
    const MusicNames names({{"1", "Vento del Nord (Live)", "Bruno Neri", "Dal vivo", "Rock"},
                            {"2", "Calm Down", "The Quiets", "", ""}});
    for (const char *said : {"vento del nord", "Vento del Nort", "neri", "dal vivo", "rock",
                             "calm down", "quiets", "the quiets"})
        EXPECT_TRUE(names.hasMusic(said)) << said;
    // “vento” and “calm” are only part of a title, which isn't enough, though part of an artist's
    // name is. The empty string must not match the empty album and genre of song 2.
    for (const char *said : {"", "chess", "calm", "del", "palestra", "vento"})
        EXPECT_FALSE(names.hasMusic(said)) << said;
}

TEST(MusicMix, FollowsMoodHourAndTaste) {
    Tracks library;
    const QStringList genres{"Ambient", "Classic Rock", "Pop", ""};
    // Gives each genre 100 songs. Favourites are i = 3, 11, 19 and so on, so they are half of the
    // songs without a genre and none of the others.
    for (int i = 0; i < 400; ++i)
        library += {.id = QString::number(i), .genre = genres[i % 4], .favorited = i % 8 == 3};
    const auto count = [&](std::optional<MusicMood> mood, int hour, auto isMeant) {
        // Adds up 20 mixes of 30, so 600 songs, to even out chance; without any preference a genre
        // would get about 150.
        qsizetype total = 0;
        for (quint64 seed = 0; seed < 20; ++seed)
            total += std::ranges::count_if(MusicMix::build(library, mood, hour, 30, seed), isMeant);
        return total;
    };
    const auto of = [](QString genre) { return [=](const auto &t) { return t.genre == genre; }; };
    EXPECT_GT(count(MusicMood::calm, 19, of("Ambient")), 380);
    EXPECT_EQ(count(MusicMood::calm, 19, of("Classic Rock")), 0);
    EXPECT_GT(count({}, 8, of("Pop")), 280);
    EXPECT_GT(count({}, 19, of("Classic Rock")), 280);
    // Both groups have 50 songs and no genre, so only the favourite mark can explain the
    // difference.
    EXPECT_GT(count({}, 8, [](const auto &t) { return t.favorited; }),
              2 * count({}, 8, [](const auto &t) { return t.genre == "" && !t.favorited; }));

    const QString mix = idsOf(MusicMix::build(library, {}, 8, 30, 1));
    EXPECT_EQ(mix.split(' ').removeDuplicates(), 0);
    std::ranges::reverse(library);
    EXPECT_EQ(idsOf(MusicMix::build(library, {}, 8, 30, 1)), mix);
    EXPECT_EQ(idsOf(MusicMix::build({{.id = "1", .genre = "Metal"}}, MusicMood::calm, 8, 30, 1)),
              "1")
        << "better than silence";
}

TEST(Artwork, GivesAColourThatShowsOnBlack) {
    QImage cover(32, 32, QImage::Format_RGB32);
    cover.fill(Qt::gray);
    EXPECT_FALSE(Artwork::accent(cover));
    // QColor puts the lightness of this blue at (0 + 90) / 2 = 45, so the accent must keep the hue
    // but be raised above 150. The grey before it has no hue to give.
    cover.fill(QColor(0, 0, 90));
    EXPECT_EQ(Artwork::accent(cover).value().hue(), 240);
    EXPECT_GT(Artwork::accent(cover).value().lightness(), 150);
}

} // namespace
