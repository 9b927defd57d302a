/*
 * Checks capture of the microphone and of a single program against a real sound server, with
 * virtual devices in place of hardware. The fixture's callbacks gather the microphone's sound in
 * heard and count losses; the test of a single program has its own capture and keeps just the
 * latest sample. Child processes make the sound, and modules loaded through pactl wire the devices
 * together, so a test unloads what it has added.
 */
#include "platform/audio_capture.h"

#include <gtest/gtest.h>

#include "base/clock.h"
#include "system/process/child_process.h"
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
        // Sound from before the call must not count as an answer.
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
    EXPECT_FALSE(waitUntil([&, size = heard.size()] { return heard.size() > size; }, 100ms));
    capture->start();
    EXPECT_TRUE(hearsSomething());
    EXPECT_EQ(losses, 0);
}

TEST_F(AudioCaptureTest, HearsLessAndLessOfWhatTheLoudspeakersPlay) {
    // The loopback stands for the air of a room: what the speakers play reaches the microphone
    // some 60 ms later. pactl gives back the module's number, with which it is unloaded below.
    const QString room = pactl({"load-module", "module-loopback", "source=speakers.monitor",
                                "sink=micfeed", "latency_msec=60", "adjust_time=0"});
    ChildProcess music;
    ASSERT_TRUE(music.start({"/usr/bin/pacat",
                             {"--volume=40000", "/dev/urandom"},
                             {},
                             QProcessEnvironment::systemEnvironment()}));
    // Measures afresh, over more than a quarter of audioRate in samples, so that a short gap in
    // the noise hardly counts.
    const auto loudness = [this] {
        heard.clear();
        waitUntil([this] { return heard.size() > audioRate / 4; });
        return level(heard);
    };
    capture->start();
    float loudest = 0;
    const auto isQuieter = [&] {
        const float now = loudness();
        loudest = std::max(loudest, now);
        // The peak must first pass 0.01, or the silence before the noise would do. After a peak of
        // 0.06 a reading below 0.02 is needed; the loudest reading itself can't pass, as it is
        // compared with itself.
        return loudest > 0.01F && now < loudest / 3;
    };
    EXPECT_TRUE(waitUntil(isQuieter, 60s)); // a busy machine interrupts the sound again and again
    pactl({"unload-module", room});
}

/// A shell line that plays a constant level in the name of a program.
QString plays(const QString &name, const QString &octalByte) {
    // tr turns the zeros into the given byte. Both bytes of a 16-bit sample are then alike, so
    // octal 010 gives 0x0808 in either byte order.
    return QString("tr '\\0' '\\%2' </dev/zero | pacat --latency-msec=50 --rate=48000 "
                   "--property=application.process.binary=%1")
        .arg(name, octalByte);
}

TEST_F(AudioCaptureTest, HearsAllOfOneProgramAndFollowsItToAHeadset) {
    // The program records, and plays through a helper of another name as well.
    const QString call = plays("zoom", "010") + " & " + plays("helper", "020") +
                         " & exec parec --property=application.process.binary=zoom >/dev/null";
    // With exec, parec takes over the shell's process, which leaves both players as its
    // descendants. The other program has no tie to them.
    ChildProcess zoom, other;
    const auto environment = QProcessEnvironment::systemEnvironment();
    ASSERT_TRUE(zoom.start({"/bin/sh", {"-c", call}, {}, environment}));
    ASSERT_TRUE(other.start({"/bin/sh", {"-c", plays("other", "040")}, {}, environment}));
    const auto recordings = [] {
        // Counts lines by the breaks between them, as the text has none at its end. An empty list
        // would count as 1, too.
        return pactl({"list", "short", "source-outputs"}).count('\n') + 1;
    };

    const auto program = AudioCapture::ofProgram(clock, "Zoom");
    float last = 0;
    program->onBuffer = [&](const AudioBuffer &sound) { last = sound.last(); };
    program->onLost = [this] { ++losses; };
    const auto hearsBoth = [&] {
        last = 0;
        // 0x0808 from zoom and 0x1010 from its helper add up to 0x1818, about 0.188 of full scale.
        // Zoom alone would give 0.063, and the other program on top 0.439, both far outside the
        // tolerance.
        return waitUntil([&] { return std::abs(last - float(0x1818) / 0x8000) < 0.005F; });
    };
    program->start();
    EXPECT_TRUE(hearsBoth()) << last;

    const QString headset =
        pactl({"load-module", "module-null-sink", "sink_name=headset", "norewinds=1"});
    // Every stream moves, the other program's as well, so the two must still be told apart on the
    // new device. The first column is the stream's number.
    for (const QString &stream : pactl({"list", "short", "sink-inputs"}).split('\n'))
        pactl({"move-sink-input", stream.section('\t', 0, 0), "headset"});
    EXPECT_TRUE(waitUntil([&] { return recordings() == 4; })); // with the microphone's own
    EXPECT_TRUE(hearsBoth()) << last;
    EXPECT_EQ(losses, 0);

    program->stop();
    // What remains is parec's recording and the microphone's own; the two that are gone were the
    // capture's.
    EXPECT_TRUE(waitUntil([&] { return recordings() == 2; }));
    pactl({"unload-module", headset});
}

TEST_F(AudioCaptureTest, GoesOnOnceTheMicrophoneIsPluggedInAgain) {
    capture->start();
    ASSERT_TRUE(hearsSomething());
    pactl({"unload-module", "module-remap-source"});
    EXPECT_TRUE(waitUntil([&] { return losses > 0; }));
    // What the loudspeakers play is no microphone.
    EXPECT_TRUE(pactl({"get-default-source"}).endsWith(".monitor"));
    EXPECT_FALSE(capture->hasMicrophone());

    pactl({"load-module", "module-remap-source", "source_name=virtmic", "master=micfeed.monitor"});
    pactl({"set-default-source", "virtmic"});
    EXPECT_TRUE(hearsSomething());
    EXPECT_TRUE(capture->hasMicrophone());
    EXPECT_EQ(losses, 1);
}

} // namespace
