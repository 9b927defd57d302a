/*
 * Drives music requests from the spoken words to the player, with song files in a temporary
 * folder, a catalogue served locally and a desktop double that notes the commands it gets. A
 * typical test sends a request, waits for the toast or banner and compares its text. takeNotes()
 * then tells what has reached the player, and empties the list, so that each check sees only what
 * came since the last one. A track can be Vebo's own or reported by another player, and several
 * tests set the two against each other.
 */
#include <QTemporaryDir>

#include "assistant/tests/assistant_fixture.h"
#include "model/music_actions.h"
#include "model/notch/notch.h"
#include "model/state/music_state.h"
#include "model/state/voice_state.h"
#include "testing/http_server.h"
#include "testing/run_task.h"
#include "testing/songs.h"

using namespace vebo;

namespace {

struct Music : AssistantTest {
    Music() {
        writeSong(at("1.flac"), {"North Wind", "Marta", "Winter", "Ambient"});
        writeSong(at("2.flac"), {"Snow", "Marta", "Winter", "Jazz"});
        writeSong(at("3.flac"), {"Hammer", "Bruno", "Steel", "Metal"});
        writeFile(at("Broken.mp3"), "no music");
        // Of these four entries one holds no music and one doesn't exist, so the playlist counts 2
        // songs and starts with Hammer.
        writeFile(at("Gym.m3u"), "Broken.mp3\ngone.mp3\n3.flac\n1.flac\n");
        music = {folder.path(), catalog.url()};
        restart();
        // Counts the banners that appear and not those that go: a text adds 1, a cleared banner 0.
        QObject::connect(&model.music(), &MusicState::musicBannerChanged,
                         [this] { banners += model.music().musicBanner().has_value(); });
    }

    QString at(const QString &name) const { return folder.filePath(name); }

    /// What the notch shows for it: the toast, or else the banner.
    QString shown(const QString &request) {
        // Both are cleared first, or the wait below would end at once on what an earlier request
        // has left.
        model.notch().setToast({});
        model.music().setMusicBanner({});
        assistant->handleUtterance(request);
        EXPECT_TRUE(
            waitUntil([&] { return model.notch().toast() || model.music().musicBanner(); }));
        return model.notch().toast() ? model.notch().toast()->text
                                     : model.music().musicBanner().value_or("");
    }
    // The pairs run in order on the same assistant: each request finds the queue and the player as
    // the one before has left them.
    void expect(std::initializer_list<std::pair<const char *, const char *>> dialogue) {
        for (const auto &[request, answer] : dialogue)
            EXPECT_EQ(shown(request), answer) << request;
    }
    // The title is also the id, so a second report with the same title passes for the same track
    // in a new state.
    void otherPlays(const QString &title, bool playing = true, const QString &file = {}) {
        desktop->otherPlayerTells(ProgramTrack{
            .id = title, .title = title, .file = file, .playing = playing, .duration = 100});
    }
    QString title() const {
        return model.music().nowPlaying() ? model.music().nowPlaying()->title : QString();
    }

    QTemporaryDir folder;
    // Declared before the server, whose handler uses both, so that they are destroyed after it.
    QByteArray asked, found = R"({"results": []})";
    HttpServer catalog{[this](const QByteArray &request, QTcpSocket &connection) {
        asked = request;
        // No length is sent: the closed connection marks the end of the body, and a test can put
        // any text into `found`.
        connection.write("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n" + found);
        connection.disconnectFromHost();
    }};
    int banners = 0;
};

// Hammer is queued first and Snow is then put before it, so the two "next" that follow bring Snow
// and then Hammer.
TEST_F(Music, PlaysFromTheFolder) {
    expect({
        {"play North Wind", "North Wind · Marta"},
        {"next", "There are no more songs."},
        {"queue Hammer", "Queued: Hammer"},
        {"play Snow next", "Playing next: Snow"},
        {"next", "Snow · Marta"},
        {"next", "Hammer · Bruno"},
        {"previous", "Snow · Marta"},
        {"pause", "Paused"},
        {"play my playlist gym", "Playlist Gym: 2 songs"},
        {"play my playlist holidays", "I can't find the playlist “holidays”."},
        {"play Broken", "I can't play “Broken”."},
    });
    // The notes name the files: 1 is North Wind, 2 Snow, 3 Hammer. Requests that only queue a song
    // or find nothing leave no note, and the broken song ends in "stop".
    EXPECT_EQ(desktop->takeNotes(),
              QStringList({"play 1", "play 2", "play 3", "play 2", "pause", "play 3", "stop"}));
    EXPECT_FALSE(model.music().nowPlaying());
    // Neither the missing playlist nor the broken song was looked up in the catalogue.
    EXPECT_TRUE(asked.isEmpty());

    writeSong(at("4.ogg"), {"Fresh Paint"});
    EXPECT_EQ(shown("play Fresh Paint"), "Fresh Paint") << "came after the folder was read";
}

TEST_F(Music, OneSongFollowsTheOther) {
    EXPECT_EQ(shown("play Snow"), "Snow · Marta");
    // One utterance holds two requests. The title tells that the first has been carried out, the
    // toast that there is an answer to the second; only then does "next" make sense.
    assistant->handleUtterance("play North Wind and then play Hammer");
    ASSERT_TRUE(waitUntil([&] { return title() == "North Wind"; }));
    ASSERT_TRUE(waitUntil([&] { return model.notch().toast(); }));
    EXPECT_EQ(shown("next"), "Hammer · Bruno");
    assistant->handleUtterance("next one pls and a bit louder");
    // Either volume may be the one that rises. 0.5 and 60 are the values at which they rest in
    // SinksWhileTheUserSpeaks.
    EXPECT_TRUE(waitUntil([&] { return desktop->loudness > 0.5 || desktop->musicVolume > 60; }));
    EXPECT_EQ(shown("metti su qualcosa di calmo e abbassa"), "A mix for you");
}

// Relaxing music takes in the Ambient and the Jazz song and leaves out Metal. The order of a mix
// isn't fixed, hence the comparison as a set.
TEST_F(Music, AMixRunsToItsEnd) {
    EXPECT_EQ(shown("metti un po' di musica rilassante"), "A mix for you");
    QSet<QString> titles{title()};
    desktop->ownPlayback->onEnd({});
    titles += title();
    EXPECT_EQ(titles, QSet<QString>({"North Wind", "Snow"}));
    desktop->ownPlayback->onEnd({});
    EXPECT_FALSE(model.music().nowPlaying());
    // One banner for each song, and none for the end.
    EXPECT_EQ(banners, 2);
}

// The queue is North Wind, Snow, Hammer. Snow's file is deleted only after the queue was made, so
// the end of the first song has to lead straight to Hammer.
TEST_F(Music, PassesOverASongThatIsGone) {
    EXPECT_EQ(shown("play Marta"), "North Wind · Marta");
    EXPECT_EQ(shown("queue Hammer"), "Queued: Hammer");
    QFile::remove(at("2.flac"));
    desktop->ownPlayback->onEnd({});
    EXPECT_EQ(title(), "Hammer");
    // The same callback also carries a failure: then a toast tells of it and nothing counts as
    // playing.
    desktop->ownPlayback->onEnd(failure(Error::Code::unavailable, {}));
    EXPECT_EQ(model.notch().toast().value().text, "Playback has broken off.");
    EXPECT_FALSE(model.music().nowPlaying());
}

TEST_F(Music, KeepsPlaylistsAndFavourites) {
    const QTemporaryDir downloads;
    // A name that is taken gets a number, so the first Sera isn't overwritten. "sera" then finds
    // that first one, whose 2 songs and Hammer make 3; adding Hammer again changes nothing.
    expect({
        {"like this song", "Nothing is playing."},
        {"crea una playlist di musica rilassante chiamata Sera", "Playlist Sera: 2 songs"},
        {"crea una playlist di musica rilassante chiamata Sera", "Playlist Sera 2: 2 songs"},
        {"make a playlist of Bruno", "Playlist Bruno: 1 song"},
        {"make a playlist of zydeco", "I can't find “zydeco”."},
        {"play Hammer", "Hammer · Bruno"},
        {"add this song to my playlist sera", "Added to Sera"},
        {"add this song to my playlist sera", "Already in Sera"},
        {"like this song", "Added to favourites"},
        {"save this song", "Already in your library"},
        {"play my playlist sera", "Playlist Sera: 3 songs"},
    });
    // Sera, Sera 2 and Bruno. Gym.m3u has another ending and doesn't match.
    EXPECT_EQ(QDir(folder.path()).entryList({"*.m3u8"}).size(), 3);

    // This track names no file, so there is nothing that could be marked.
    otherPlays("Radio");
    expect({{"like this song", "I can only do that with music files on this computer."},
            {"queue Snow", "I can't add to another player's queue."}});
    // This one names its file, which lies outside the music folder. 1.flac is taken there, so the
    // copy becomes "1 2.flac", and saving again makes no third file.
    otherPlays("Gift", true, writeSong(downloads.filePath("1.flac"), {"Gift"}));
    expect(
        {{"save this song", "Saved to your library"}, {"save this song", "Saved to your library"}});
    EXPECT_EQ(QDir(folder.path()).entryList({"1*"}), QStringList({"1 2.flac", "1.flac"}));
}

// Snow is playing when the favourites are asked for, but only Hammer is marked: the mix holds that
// one song, and "next" finds nothing after it.
TEST_F(Music, PlaysTheMarkedSongsAsFavourites) {
    expect({{"play Hammer", "Hammer · Bruno"},
            {"like this song", "Added to favourites"},
            {"play Snow", "Snow · Marta"},
            {"play my favourites", "A mix for you"}});
    EXPECT_EQ(title(), "Hammer");
    EXPECT_EQ(shown("next"), "There are no more songs.");
}

TEST_F(Music, LooksUpOnlyWhatIsSurelyMusic) {
    EXPECT_EQ(shown("metti luna piena"), "I can't find “luna piena”."); // no brain says what it is
    EXPECT_TRUE(asked.isEmpty()) << asked.constData();
}

TEST_F(Music, LooksUpWhatItDoesNotHave) {
    EXPECT_EQ(shown("play Luna Piena on Spotify"), "I can't find “Luna Piena”.");
    // "on Spotify" is no part of the search term.
    EXPECT_TRUE(asked.startsWith("GET /?term=Luna%20Piena&country=US&")) << asked.constData();
    // A result whose link points to a local file counts as not found. The same result with a web
    // address is opened below, so it is the link that decides.
    found = R"({"results": [{"trackName": "Luna", "trackViewUrl": "file:///bin/sh"}]})";
    EXPECT_EQ(shown("play Luna Piena on Spotify"), "I can't find “Luna Piena”.");
    found.replace("file:///bin/sh", "https://songs.example/1");
    // The first time the toast explains why a browser opens, later it names the song. The page
    // opens both times, hence the two equal notes.
    expect({{"play Luna Piena on Spotify",
             "Songs that aren't in your music folder open in the browser."},
            {"play Luna Piena on Spotify", "Opening Luna"}});
    EXPECT_EQ(desktop->takeNotes(), QStringList(2, "open https://songs.example/1"));
}

TEST_F(Music, SaysWhyItIsSilent) {
    desktop->fault = Error::Code::notFound;
    EXPECT_EQ(shown("play some music"), "There's no sound output.");
    music.folder = at("missing");
    restart();
    const char *const where = "I can't find any music in the folder “missing”.";
    expect({{"play some music", where}, {"make a playlist called evening", where}});
    // Not even the request that would write a playlist creates the missing folder.
    EXPECT_FALSE(QFile::exists(music.folder));
}

TEST_F(Music, EscapeEndsTheSearch) {
    assistant->handleUtterance("play Snow");
    // Comes right after the request, without a wait. The playlist asked for next gives a late
    // search the time to end, and still nothing may play.
    assistant->conversation().stop.stopEverything();
    EXPECT_EQ(shown("make a playlist of Bruno"), "Playlist Bruno: 1 song");
    EXPECT_FALSE(model.music().nowPlaying());
}

TEST_F(Music, ShowsAnotherPlayersTrack) {
    // A banner stays for 3.5 s, counted from the latest track: Two is told at 2 s, is still there
    // at 5.4 s and gone at 5.5 s. One's own time would have ended at 3.5 s.
    otherPlays("One");
    clock.advance(2s);
    otherPlays("Two");
    clock.advance(3400ms);
    EXPECT_EQ(model.music().musicBanner(), "Two");
    clock.advance(100ms);
    EXPECT_FALSE(model.music().musicBanner());

    // Pausing and resuming the same track brings no new banner, so the count stays at one for One
    // and one for Two.
    otherPlays("Two", false);
    otherPlays("Two");
    EXPECT_FALSE(model.music().musicBanner());
    EXPECT_EQ(banners, 2);

    const NowPlaying before = *model.music().nowPlaying();
    // The clock has moved 5 s and the player reports 5.1: so small a difference is no jump, and
    // nowPlaying() must stay equal to what it was.
    clock.advance(5s);
    desktop->otherPlayerTells(ProgramTrack{
        .id = "Two", .title = "Two", .playing = true, .duration = 100, .position = 5.1});
    EXPECT_EQ(model.music().nowPlaying(), before) << "it has only run on";

    EXPECT_EQ(shown("pausa"), "Paused");
    model.actions<MusicActions>()->seek(30);
    // "player" at the start of a note marks a command to the other player.
    EXPECT_EQ(desktop->takeNotes(), QStringList({"player pause", "player seek 30"}));
    desktop->fault = Error::Code::timedOut;
    EXPECT_EQ(shown("pausa"), "The music player doesn't answer.");
}

// Whoever starts last is heard, and the other one is paused: Snow pauses Radio, and later Radio
// pauses Snow.
TEST_F(Music, OnlyOnePlaysAtATime) {
    otherPlays("Radio");
    shown("play Snow");
    EXPECT_EQ(desktop->takeNotes(), QStringList({"play 2", "player pause"}));
    // Radio only reports that it has paused, as it was told to, and this must not take the title
    // from Snow.
    otherPlays("Radio", false);
    EXPECT_EQ(title(), "Snow");
    otherPlays("Radio");
    EXPECT_EQ(desktop->takeNotes(), QStringList("pause"));
    EXPECT_EQ(title(), "Radio");
    // An empty report means that the other player has nothing any more. The paused song is shown
    // again, and the key for play and pause resumes it.
    desktop->otherPlayerTells({});
    EXPECT_EQ(title(), "Snow");
    runTask(assistant->conversation().performer.perform(deed::Media{MediaKey::playPause},
                                                        {.isByBrain = true}));
    EXPECT_EQ(desktop->takeNotes(), QStringList("resume"));
}

// With no track known, or with Radio paused, the words go out as a plain command for whatever
// plays. Only while Radio is playing is it addressed itself.
TEST_F(Music, AMediaKeyIsForTheFilmThatPlaysWhileTheSongIsPaused) {
    desktop->otherPlayerTells({}); // of no film
    shown("pause");
    shown("next");
    EXPECT_EQ(desktop->takeNotes(), QStringList({"pause", "next"}));
    otherPlays("Radio", false);
    shown("pause");
    EXPECT_EQ(desktop->takeNotes(), QStringList("pause"));
    otherPlays("Radio");
    shown("pause");
    EXPECT_EQ(desktop->takeNotes(), QStringList("player pause"));
}

TEST_F(Music, PauseNeverResumesAndResumeNeverPauses) {
    shown("play Snow");
    desktop->takeNotes();
    // Five requests give three commands. "riprendi" finds Snow playing and the last "play" finds
    // it resumed, so neither sends anything, where a toggle would have paused the song.
    for (const char *words : {"riprendi", "pause", "metti in pausa la musica", "resume", "play"})
        shown(words);
    EXPECT_EQ(desktop->takeNotes(), QStringList({"pause", "pause", "resume"}))
        << "the second is for whatever else may play";
    EXPECT_TRUE(model.music().nowPlaying()->playing);
}

// "stop" pauses the song and doesn't drop it: nowPlaying() remains, with `playing` false.
TEST_F(Music, StopIsForTheMusicWhenNothingElseGoesOn) {
    EXPECT_EQ(shown("play Snow"), "Snow · Marta");
    assistant->handleUtterance("stop");
    EXPECT_TRUE(waitUntil(
        [&] { return model.music().nowPlaying() && !model.music().nowPlaying()->playing; }));
}

TEST_F(Music, APlayerOfFilmsIsNoVideoWhileItPlaysASong) {
    const auto talks = [&](const QStringList &players, const std::optional<ProgramTrack> &track) {
        audioUse->playing = players;
        desktop->otherPlayerTells(track);
        clock.advance(8s);
        return model.voice().mediaPlaying();
    };
    // The program "vlc" is matched with the sound user "org.videolan.VLC". A title with an artist
    // counts as a song and takes that player out of account; in the second case Firefox remains
    // and counts as a video.
    const ProgramTrack song{.title = "Snow", .artist = "Ada", .program = "vlc", .playing = true};
    EXPECT_FALSE(talks({"org.videolan.VLC"}, song));
    EXPECT_TRUE(talks({"Firefox", "org.videolan.VLC"}, song));
    EXPECT_TRUE(talks({"vlc"}, std::nullopt)) << "a film";
    EXPECT_TRUE(talks({"vlc"}, {{.title = "A talk", .program = "vlc", .playing = true}}))
        << "a stream without an artist may be anything";
}

// For another player's track the music volume sinks from 60 to 12 and the loudness stays at 50.
// For Vebo's own song the loudness sinks from 50 to 15 and the music volume stays. Both return
// when the listening ends.
TEST_F(Music, SinksWhileTheUserSpeaks) {
    const auto listen = [&](bool isListening) {
        model.voice().setIsListening(isListening);
        clock.advance(2s);
        return std::pair(desktop->musicVolume, qRound(*desktop->loudness * 100));
    };
    otherPlays("Radio");
    EXPECT_EQ(listen(true), std::pair(12, 50));
    EXPECT_EQ(listen(false), std::pair(60, 50));
    listen(true);
    // The assistant goes while the music is still low, and has to give back the 60, or the user's
    // player would stay quiet.
    assistant.reset();
    EXPECT_EQ(desktop->musicVolume, 60) << "also when Vebo ends";

    // The model outlives the assistant and still says that the user is speaking, so this is set
    // back before the restart.
    model.voice().setIsListening(false);
    restart();
    shown("play Snow");
    EXPECT_EQ(listen(true), std::pair(60, 15));
    EXPECT_EQ(listen(false), std::pair(60, 50));
}

} // namespace
