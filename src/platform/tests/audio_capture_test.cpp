/*
 * Plays sound into the sound server's virtual devices and checks what AudioCapture hands on, and
 * how it copes when its microphone goes away and comes back. The fixture adds every buffer to
 * heard and counts the losses told. Since heard only grows by itself, a test empties it before it
 * judges new sound.
 */
#include "platform/audio_capture.h"

#include <gtest/gtest.h>

#include "base/clock.h"
#include "testing/pactl.h"
#include "testing/speech_recording.h"

using namespace vebo;

namespace {

struct AudioCaptureTest : testing::Test {
    SystemClock clock;
    std::unique_ptr<AudioCapture> capture = AudioCapture::ofSystem(clock);
    AudioBuffer heard;
    int losses = 0;

    AudioCaptureTest() {
        capture->onBuffer = [this](const AudioBuffer &sound) { heard += sound; };
        capture->onLost = [this] { ++losses; };
    }
    bool hearsSomething() {
        heard.clear();
        return waitUntil([this] { return !heard.isEmpty(); });
    }
};

TEST_F(AudioCaptureTest, HearsWhatIsSaid) {
    capture->start();
    ASSERT_TRUE(hearsSomething());
    EXPECT_LE(heard.size(), audioRate / 20); // little at a time
    EXPECT_LT(level(heard), 0.001F);
    heard.clear();
    const auto spoken = runTask(ProcessRunner::run(
        "/usr/bin/paplay", {"--device=micfeed", speechRecording("hello")}, {}, 10s));
    EXPECT_EQ(spoken.status, 0);
    EXPECT_GT(level(heard), 0.01F);

    capture->stop();
    // The size is copied when the lambda is made, so a single buffer within the 100 ms after
    // stop() fails the test.
    EXPECT_FALSE(waitUntil([&, size = heard.size()] { return heard.size() > size; }, 100ms));
    capture->start();
    EXPECT_TRUE(hearsSomething());
    EXPECT_EQ(losses, 0);
}

TEST_F(AudioCaptureTest, GoesOnOnceTheMicrophoneIsPluggedInAgain) {
    capture->start();
    ASSERT_TRUE(hearsSomething());
    pactl({"unload-module", "module-remap-source"});
    EXPECT_TRUE(waitUntil([&] { return losses > 0; }));
    // What the loudspeakers play is no microphone.
    EXPECT_TRUE(pactl({"get-default-source"}).endsWith(".monitor"));
    EXPECT_FALSE(capture->hasMicrophone());

    // The new source carries what is played into micfeed, as a microphone would.
    pactl({"load-module", "module-remap-source", "source_name=virtmic", "master=micfeed.monitor"});
    pactl({"set-default-source", "virtmic"});
    EXPECT_TRUE(hearsSomething());
    EXPECT_TRUE(capture->hasMicrophone());
    // One absence is told as one loss, however long it lasts.
    EXPECT_EQ(losses, 1);
}

} // namespace
