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
    FakeAudioUse &use = *new FakeAudioUse;
    MicUsageMonitor monitor{clock, std::unique_ptr<AudioUse>(&use)};
    QStringList events;
};

TEST_F(MicUsageMonitorTest, PausesDuringCalls) {
    use.recording = {"us.zoom.xos"};
    EXPECT_EQ(eventsAfter(3), (QStringList{"users us.zoom.xos", "pause"}));
    use.recording = {};
    EXPECT_EQ(eventsAfter(2), QStringList{"users "}) << "it may come back";
    use.recording = {"us.zoom.xos"};
    eventsAfter(1);
    use.recording = {};
    EXPECT_EQ(eventsAfter(2), QStringList{"users "});
    EXPECT_EQ(eventsAfter(1), QStringList{"go on"});
}

TEST_F(MicUsageMonitorTest, DoesNotPauseWhenTheUserDoesNotWantIt) {
    use.recording = {"us.zoom.xos"};
    eventsAfter(1);
    monitor.enabled = false;
    EXPECT_EQ(eventsAfter(1), QStringList{"go on"});
    monitor.enabled = true;
    EXPECT_EQ(eventsAfter(1), QStringList{"pause"});
}

TEST_F(MicUsageMonitorTest, MindsWhatTheMicrophoneHears) {
    use.playing = {"com.spotify.client"};
    EXPECT_EQ(eventsAfter(2), QStringList{"music com.spotify.client"});
    use.playing = {"com.spotify.client", "org.mozilla.firefox"};
    EXPECT_EQ(eventsAfter(1), QStringList{"speech com.spotify.client org.mozilla.firefox"});
    EXPECT_TRUE(monitor.mediaAloud() && monitor.speechAloud());
    use.mainOutput.isHeadphones = true;
    EXPECT_EQ(eventsAfter(2), QStringList());
    EXPECT_EQ(eventsAfter(1), QStringList{"quiet com.spotify.client org.mozilla.firefox"});

    use.mainOutput = {};
    eventsAfter(1);
    monitor.mediaEnabled = false;
    EXPECT_EQ(eventsAfter(1), QStringList{"quiet com.spotify.client org.mozilla.firefox"});
}

} // namespace
