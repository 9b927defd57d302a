/*
 * Checks what MicUsageMonitor tells about other programs that record or play sound. The tests
 * change a fake AudioUse, let the monitor look at it every two seconds of a hand-driven clock, and
 * read its signals as a list of words. Something that ends is believed after several looks, while
 * a changed setting counts at the next one.
 */
#include "voice/mic_usage_monitor.h"

#include <gtest/gtest.h>

#include "platform/fake/fake_audio_use.h"
#include "testing/manual_clock.h"

using namespace vebo;

namespace {

struct MicUsageMonitorTest : testing::Test {
    MicUsageMonitorTest() {
        QObject::connect(
            &monitor, &MicUsageMonitor::usersChanged,
            [this](const QStringList &users) { events += "users " + users.join(' '); });
        QObject::connect(&monitor, &MicUsageMonitor::pausedChanged,
                         [this](bool paused) { events += paused ? "pause" : "go on"; });
        QObject::connect(&monitor, &MicUsageMonitor::mediaChanged,
                         [this](bool media, bool speech, const QStringList &players) {
                             // Speech is also media, so it is asked about first; otherwise it
                             // would be logged as music.
                             events += speech ? "speech" : media ? "music" : "quiet";
                             events.last() += ' ' + players.join(' ');
                         });
        monitor.start();
    }

    /// What has been told after so many looks.
    QStringList eventsAfter(int looks) {
        for (int i = 0; i < looks; ++i)
            clock.advance(2s);
        return std::exchange(events, {});
    }

    ManualClock clock;
    // Owned by the monitor and kept here so that a test can change what the next look finds.
    FakeAudioUse &use = *new FakeAudioUse;
    MicUsageMonitor monitor{clock, std::unique_ptr<AudioUse>(&use)};
    QStringList events;
};

TEST_F(MicUsageMonitorTest, PausesDuringCalls) {
    use.recording = {"Zoom"};
    EXPECT_EQ(eventsAfter(3), (QStringList{"users Zoom", "pause"}));
    use.recording = {};
    EXPECT_EQ(eventsAfter(2), QStringList{"users "}) << "it may come back";
    use.recording = {"Zoom"};
    eventsAfter(1);
    use.recording = {};
    // The return of the call has reset the count, so it takes three looks without a recording
    // again: two stay quiet and the third tells “go on”.
    EXPECT_EQ(eventsAfter(2), QStringList{"users "});
    EXPECT_EQ(eventsAfter(1), QStringList{"go on"});
}

TEST_F(MicUsageMonitorTest, DoesNotPauseWhenTheUserDoesNotWantIt) {
    use.recording = {"Zoom"};
    eventsAfter(1);
    monitor.enabled = false;
    // A switched-off pause ends at the next look, without the wait that follows a call, although
    // the recording goes on.
    EXPECT_EQ(eventsAfter(1), QStringList{"go on"});
    monitor.enabled = true;
    EXPECT_EQ(eventsAfter(1), QStringList{"pause"});
}

TEST_F(MicUsageMonitorTest, MindsWhatTheMicrophoneHears) {
    use.playing = {"Spotify"};
    EXPECT_EQ(eventsAfter(2), QStringList{"music Spotify"});
    use.playing = {"Spotify", "Firefox"};
    // A second player that may speak changes the kind from music to speech at the first look.
    EXPECT_EQ(eventsAfter(1), QStringList{"speech Spotify Firefox"});
    EXPECT_TRUE(monitor.mediaAloud() && monitor.speechAloud());
    use.hasHeadphones = true;
    EXPECT_EQ(eventsAfter(2), QStringList());
    // Headphones take three looks to count. The players are still named, because they go on
    // playing where the microphone can't hear them.
    EXPECT_EQ(eventsAfter(1), QStringList{"quiet Spotify Firefox"});

    use.hasHeadphones = false;
    eventsAfter(1);
    monitor.mediaEnabled = false;
    EXPECT_EQ(eventsAfter(1), QStringList{"quiet Spotify Firefox"});
}

} // namespace
