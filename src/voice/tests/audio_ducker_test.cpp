/*
 * Checks how AudioDucker lowers music or the main output while the assistant listens, and how it
 * gives the volume back. The fakes record the volumes they are set to, and a hand-driven clock
 * moves the fades, so a test can name the exact steps. Requests go in through update(), and
 * restoreNow() ends a fade at once. The ducker also leaves a file behind while the output is
 * lowered, from which another instance can put the volume back.
 */
#include "voice/audio_ducker.h"

#include <gmock/gmock.h>
#include <QFile>

#include "base/vebo_files.h"
#include "testing/manual_clock.h"

using namespace vebo;
using testing::DoubleEq;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Keeps every volume of the speakers that was set.
struct FakeOutput : OutputVolume {
    QString main = "speakers";
    std::optional<double> now = 0.5;
    std::vector<double> steps;
    std::optional<double> headset;

    QString mainOutput() override { return main; }
    std::optional<double> volumeOf(const QString &output) override {
        return output == "headset" ? headset : now;
    }
    // Steps are kept for the speakers alone; a headset shows just its latest volume.
    bool setVolumeOf(const QString &output, double volume) override {
        (output == "headset" ? headset : now) = volume;
        if (output == "speakers")
            steps.push_back(volume);
        return true;
    }
    bool setMuted(bool) override { return true; }
    bool isMuted() override { return false; }
};

struct FakeMusic : MusicVolume {
    bool plays = false, playsCatalog = false;
    std::optional<int> now = 60;
    std::vector<int> steps;

    bool isPlaying() const override { return plays; }
    bool isPlayingCatalog() const override { return playsCatalog; }
    std::optional<int> volume() const override { return now; }
    void setVolume(int volume) override {
        now = volume;
        steps.push_back(volume);
    }
};

struct AudioDuckerTest : testing::Test {
    void listen(bool mediaAloud = false) {
        ducker.update({.isListening = true, .mediaAloud = mediaAloud});
    }
    void speak() { ducker.update({.isSpeaking = true}); }
    void rest() { ducker.update({}); }

    // Empties the record as it returns it, so the next call reports just the steps of its own
    // span.
    std::vector<int> musicAfter(milliseconds time) {
        clock.advance(time);
        return std::exchange(music.steps, {});
    }
    std::vector<double> outputAfter(milliseconds time) {
        clock.advance(time);
        return std::exchange(output.steps, {});
    }

    ManualClock clock;
    FakeOutput output;
    FakeMusic music;
    // Declared last, since it is built from the clock and both fakes and must be destroyed before
    // them.
    AudioDucker ducker{clock, output, music};
};

TEST_F(AudioDuckerTest, TurnsOnlyTheMusicDownWhenThereIsAny) {
    music.plays = true;
    listen(true);
    // Four equal steps lead from 60 to a fifth of it: (60 - 12) / 4 = 12 a step.
    EXPECT_THAT(musicAfter(1s), ElementsAre(48, 36, 24, 12));
    speak();
    EXPECT_THAT(musicAfter(1min), IsEmpty());
    rest();
    // The way back starts some time after the rest begins, so a quick follow-up question finds the
    // music still low.
    EXPECT_THAT(musicAfter(800ms), IsEmpty());
    listen();
    EXPECT_THAT(musicAfter(2s), IsEmpty()) << "another question came in time";
    rest();
    EXPECT_THAT(musicAfter(2s), ElementsAre(24, 36, 48, 60));
    EXPECT_THAT(output.steps, IsEmpty());
}

TEST_F(AudioDuckerTest, TurnsFilmsDownWhileItListens) {
    speak();
    EXPECT_THAT(outputAfter(2s), IsEmpty());
    listen();
    EXPECT_THAT(outputAfter(2s), IsEmpty()) << "nothing plays";
    listen(true);
    // The output goes down to 30 percent, 0.5 to 0.15, in steps of 0.35 / 4 = 0.0875. Three of
    // them fit into the first 100 ms.
    EXPECT_THAT(outputAfter(100ms),
                ElementsAre(DoubleEq(0.4125), DoubleEq(0.325), DoubleEq(0.2375)));
    EXPECT_THAT(outputAfter(1s), ElementsAre(DoubleEq(0.15)));
    speak();
    clock.advance(200ms);
    EXPECT_EQ(output.now, 0.5) << "its own voice must be heard";

    // Catalog music lowers the output even without mediaAloud. Once ordinary music plays, the
    // output comes back and the music goes down in its place.
    music.playsCatalog = true;
    listen();
    clock.advance(1s);
    EXPECT_DOUBLE_EQ(*output.now, 0.15);
    music.playsCatalog = false;
    music.plays = true;
    listen();
    clock.advance(1s);
    EXPECT_EQ(output.now, 0.5);
    EXPECT_EQ(music.now, 12);
}

TEST_F(AudioDuckerTest, GivesTheVolumeBackToWhatWasTurnedDown) {
    listen(true);
    clock.advance(1s);
    output.headset = 0.25;
    // The main output changes while the speakers are low. The old volume belongs to the speakers,
    // so the headset must keep its 0.25.
    output.main = "headset";
    rest();
    clock.advance(2s);
    EXPECT_EQ(output.now, 0.5);
    EXPECT_EQ(output.headset, 0.25);

    output.main = "speakers";
    listen(true);
    clock.advance(1s);
    output.now = 0.4; // the user's wish
    rest();
    clock.advance(2s);
    EXPECT_EQ(output.now, 0.4);
}

TEST_F(AudioDuckerTest, ANewStartPutsBackWhatACrashHasLeft) {
    // 60 ms comes before the last step of the fade, so the file must name the volume from before
    // the fade, not one on the way.
    for (const milliseconds listened : {60ms, 1000ms}) { // once in the middle of the fade
        listen(true);
        clock.advance(listened);
        FakeOutput later;
        later.now.reset(); // the sound server is yet to answer
        const QString left = VeboFiles::path("lowered-output.json");
        // Takes the part of the next start: it finds the file of the ducker that is still holding
        // the volume down, and must keep trying while the output has no volume to tell.
        const AudioDucker next(clock, later, music);
        clock.advance(1s);
        later.now = output.now;
        clock.advance(3s);
        EXPECT_EQ(later.now, 0.5);
        EXPECT_FALSE(QFile::exists(left));
        // Brings the output back to 0.5, from which the second round starts again.
        ducker.restoreNow();
    }
}

TEST_F(AudioDuckerTest, LeavesAloneWhatIsSilentOrUnknown) {
    const struct {
        std::optional<double> output;
        std::optional<int> music, lowered;
    } cases[] = {
        {0.04, 0, 0}, {std::nullopt, std::nullopt, std::nullopt}, {0.05, 10, 4}, {0, 3, 4}};
    for (const auto &[loudness, volume, lowered] : cases) {
        output.now = loudness;
        music.now = volume;
        listen(true);
        music.plays = true;
        listen();
        clock.advance(1s);
        EXPECT_EQ(output.now, loudness);
        EXPECT_EQ(music.now, lowered);
        ducker.restoreNow();
        EXPECT_EQ(music.now, volume);
        music.plays = false;
    }
}

TEST_F(AudioDuckerTest, KeepsTheUsersVolumeWhateverComesBetween) {
    music.plays = true;
    listen();
    musicAfter(1s);
    rest();
    EXPECT_THAT(musicAfter(950ms), ElementsAre(24, 36)) << "on its way back";
    listen();
    // The goal is still a fifth of the user's 60, not of the 36 reached on the way up, so the
    // steps are (36 - 12) / 4 = 6.
    EXPECT_THAT(musicAfter(1s), ElementsAre(30, 24, 18, 12));
    rest();
    clock.advance(950ms);
    ducker.restoreNow();
    EXPECT_EQ(music.now, 60);
    music.now = 30; // the user's wish
    // Nothing is lowered any more, so neither time nor a second restoreNow() may bring the 60
    // back.
    clock.advance(1min);
    ducker.restoreNow();
    EXPECT_EQ(music.now, 30);
}

} // namespace
