/*
 * Checks how music is steered in two ways: in other programs, through D-Bus with real players, and
 * in our own playback, through its process and the loudspeakers. In the first fixture, follow()
 * keeps track up to date, and tests wait until it shows the song they expect. In the second, the
 * end of playback is kept in end until waitForEnd() takes it, and time passes for the playback as
 * the manual clock is advanced.
 */
#include <csignal>
#include <sys/wait.h>

#include <QTemporaryDir>

#include "platform/linux/dbus/mpris.h"
#include "platform/music_programs.h"
#include "platform/playback.h"
#include "testing/loudspeakers.h"
#include "testing/manual_clock.h"
#include "testing/pactl.h"
#include "testing/songs.h"

using namespace vebo;

namespace {

struct OtherPlayers : testing::Test {
    OtherPlayers() {
        music->follow([this](const auto &told) { track = told; });
    }
    QString song(const QString &title) {
        return writeSong(folder.filePath(title + ".flac"), {title, "Marta"}, 60);
    }
    // The length can come later than the title, so a track counts once both are there.
    bool comesTo(const QString &title, bool playing = true) {
        return waitUntil([&] {
            return track && track->title == title && track->playing == playing &&
                   track->duration > 0;
        });
    }
    // Asks the player itself, because MusicPrograms gives whole percents and no more than 100. The
    // name is that of the first player, even while a second one runs.
    double exactVolume() {
        const auto player = Mpris::player("org.mpris.MediaPlayer2.mpv");
        return runTask(DBus::properties(player, 10s)).value()["Volume"].toDouble();
    }

    QTemporaryDir folder;
    std::optional<ProgramTrack> track;
    std::unique_ptr<MusicPrograms> music = MusicPrograms::ofSystem();
};

TEST_F(OtherPlayers, AreFollowedAndObey) {
    // Optional, so that the test can end the player midway.
    std::optional<OtherPlayer> player(QStringList{song("Vento"), song("Mare")});
    ASSERT_TRUE(comesTo("Vento"));
    EXPECT_EQ(track->artist, "Marta");
    EXPECT_EQ(track->file, folder.filePath("Vento.flac"));
    EXPECT_NEAR(track->duration, 60, 0.1);

    EXPECT_TRUE(runTask(music->press(MediaKey::next)));
    ASSERT_TRUE(comesTo("Mare"));
    EXPECT_TRUE(runTask(music->press(MediaKey::pause)));
    ASSERT_TRUE(comesTo("Mare", false));
    EXPECT_TRUE(runTask(music->seek(40)));
    EXPECT_TRUE(waitUntil([&] { return std::abs(track->position - 40) < 1; }));

    kill(pid_t(player->processId()), SIGSTOP);
    siginfo_t stopped; // until then its threads still answer
    waitid(P_PID, id_t(player->processId()), &stopped, WSTOPPED);
    // A stopped process still has its name on the bus but doesn't answer, so the key runs into the
    // time limit, and the player is no longer followed.
    EXPECT_EQ(runTask(music->press(MediaKey::playPause)).error().code, Error::Code::timedOut);
    EXPECT_FALSE(track);
    kill(pid_t(player->processId()), SIGCONT);
    EXPECT_TRUE(comesTo("Mare"));

    player.reset();
    EXPECT_TRUE(waitUntil([&] { return !track; }));
}

TEST_F(OtherPlayers, TheOneThatWasTurnedDownGetsItsVolumeBack) {
    const OtherPlayer first({"--volume=117.5", song("Vento")});
    ASSERT_TRUE(comesTo("Vento"));
    // The player is at 117.5 percent, but 100 is the most that is told.
    EXPECT_EQ(music->volume(), 100);
    music->setVolume(20);
    EXPECT_NEAR(exactVolume(), 0.2, 0.001);
    {
        const OtherPlayer second({"--volume=50", song("Mare")});
        ASSERT_TRUE(comesTo("Mare"));
        // The second player is the one followed by now, yet this must still reach the first, which
        // was turned down. 100 means its own former volume, so it returns to 1.175 and not to 1.
        // Once released, the volume told is the second player's.
        music->setVolume(100);
        music->releaseVolume();
        EXPECT_NEAR(exactVolume(), 1.175, 0.001);
        EXPECT_EQ(music->volume(), 50);
    }
    EXPECT_TRUE(comesTo("Vento"));
}

TEST_F(OtherPlayers, GetTheirVolumeBackAfterACrash) {
    const OtherPlayer player({"--volume=80", song("Vento")});
    ASSERT_TRUE(comesTo("Vento"));
    music->setVolume(20);
    ASSERT_TRUE(waitUntil([&] { return std::abs(exactVolume() - 0.2) < 0.001; }));
    // The first object still exists and hasn't given the volume back, which is how things stand
    // after a crash. The new one must find the 80 percent without its help.
    const auto next = MusicPrograms::ofSystem();
    next->follow([](const auto &) {});
    EXPECT_TRUE(waitUntil([&] { return std::abs(exactVolume() - 0.8) < 0.001; }));
}

TEST(Mpris, BrowsersAndFilmsAreNoMusic) {
    const QString prefix = Mpris::namePrefix;
    for (const char *name : {"firefox.instance_1_42", "chromium.instance7", "kdeconnect.mpris_01"})
        EXPECT_FALSE(Mpris::isMusicProgram(prefix + name)) << name;
    EXPECT_TRUE(Mpris::isMusicProgram(prefix + "rhythmbox"));
    const auto playing = [](const char *address) {
        return Mpris::track(
            {{"PlaybackStatus", "Playing"}, {"Metadata", QVariantMap{{"xesam:url", address}}}});
    };
    // The ending marks a film even in capitals.
    EXPECT_FALSE(playing("file:///films/Holiday.MKV"));
    // Without a title in the metadata, the file's name serves, with %20 turned back into a space.
    EXPECT_EQ(playing("file:///music/a%20song.mp3").value().title, "a song.mp3");
}

struct OwnPlayback : testing::Test {
    OwnPlayback() {
        playback->onPosition = [](double) {};
        playback->onEnd = [this](const Result<> &outcome) { end = outcome; };
    }
    Result<> waitForEnd() {
        EXPECT_TRUE(waitUntil([&] { return end.has_value(); }));
        // Taking the outcome empties end, so the next wait needs a new one. If none came, the
        // failure is already noted, and the default result lets the test go on.
        return std::exchange(end, std::nullopt).value_or(Result<>());
    }

    // Declared before playback, which is made with it and so must be destroyed first.
    ManualClock clock;
    QTemporaryDir folder;
    std::optional<Result<>> end;
    std::unique_ptr<Playback> playback = Playback::ofSystem(clock);
};

TEST_F(OwnPlayback, PlaysEachFormatAloud) {
    Loudspeakers speakers;
    const QString junk = writeFile(folder.filePath("junk.mp3"), "no music");
    // A file that is no music fails right away, and the same playback must still play the songs
    // after it.
    EXPECT_EQ(runTask(playback->play(junk)).error().code, Error::Code::invalid);
    for (const QString ending : {"mp3", "flac", "ogg", "wav"}) {
        SCOPED_TRACE(ending.toStdString());
        // The accent, the space, # and % would each break a path that is taken for a URL without
        // being encoded.
        const QString song = writeSong(folder.filePath("Così #1 100%." + ending), {}, 30);
        if (ending == "mp3")
            addCover(song, Qt::red); // which a decoder takes for a film
        EXPECT_NEAR(runTask(playback->play(song)).value_or(0), 30, 0.2);
        // Forgets what was heard up to here, so each format has to be heard for itself.
        speakers.firstSound.reset();
        EXPECT_TRUE(waitUntil([&] { return speakers.firstSound.has_value(); }));
        // 0.2 seconds before the end, which saves waiting for the rest.
        playback->seek(29.8);
        EXPECT_TRUE(waitForEnd());
    }
}

TEST_F(OwnPlayback, GoesOnWhereItWasAfterALongPause) {
    ASSERT_TRUE(runTask(playback->play(writeSong(folder.filePath("long.wav"), {}, 60))));
    playback->pause();
    clock.advance(1h);
    // After a long pause, the stream is gone from the sound server, but that must not be told as
    // the end of the song.
    EXPECT_TRUE(waitUntil([] { return !pactl({"list", "sink-inputs"}).contains("vebo-player"); }));
    EXPECT_FALSE(end);
    // The position is given anew, half a second before the end of the 60 seconds.
    playback->resume(59.5);
    EXPECT_TRUE(waitForEnd());
}

TEST_F(OwnPlayback, TellsWhenItsProcessHangsAndBeginsAnew) {
    const QString song = writeSong(folder.filePath("long.wav"), {}, 60);
    ASSERT_TRUE(runTask(playback->play(song)));
    clock.advance(15s); // in which no sign of life can come
    // The end comes as a failure here, unlike that of a song played to its end.
    EXPECT_FALSE(waitForEnd());
    EXPECT_TRUE(runTask(playback->play(song)));
}

} // namespace
