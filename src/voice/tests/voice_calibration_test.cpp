/*
 * Checks that VoiceCalibration cuts speech into samples of two seconds, from a microphone as well
 * as from a file. A recorded sound on a hand-driven clock stands in for the microphone, so nearly
 * eight seconds of listening take no real time.
 */
#include "voice/voice_calibration.h"

#include <gtest/gtest.h>

#include "platform/audio_file.h"
#include "platform/fake/fake_microphone.h"
#include "platform/fake/recorded_sound.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "testing/speech_recording.h"

using namespace vebo;

namespace {

const QString text = "the weather is nice today and we should go to the park "
                     "but please send me the report before the meeting "
                     "so that we can talk about the budget for the next year";

// Hands the result of a task to a Completion, so that the test can move the clock while the
// recording is under way.
Task<> keep(Task<QList<VoiceSample>> samples, Completion<QList<VoiceSample>> result) {
    result.complete(co_await samples);
}

TEST(VoiceCalibration, GivesASampleForEveryTwoSeconds) {
    ManualClock clock;
    const AudioBuffer speech = readAudioFile(speechRecording(text)).value();
    // The speech must outlast the recording, or the count below would depend on where it ends.
    ASSERT_GT(speech.size(), 8 * audioRate);
    VoiceCalibration calibration(clock, std::make_unique<RecordedSound>(clock, speech));
    const Completion<QList<VoiceSample>> result;
    const TaskSlot recording(keep(calibration.record(7900ms), result));
    clock.advance(7900ms);
    ASSERT_TRUE(waitUntil([&] { return result.isComplete(); }));
    // 7.9 s hold three whole samples; the remaining 1.9 s are too short for a fourth.
    EXPECT_EQ(result.take().size(), 3);

    EXPECT_EQ(VoiceCalibration::samples(speechRecording(text)).size(),
              speech.size() / audioRate / 2);
    EXPECT_TRUE(VoiceCalibration::samples("/dev/null").isEmpty());
}

TEST(VoiceCalibration, EndsAtOnceWithoutAMicrophone) {
    ManualClock clock;
    auto microphone = std::make_unique<FakeMicrophone>();
    // Has to be set before the microphone is moved into the calibration.
    microphone->isPlugged = false;
    VoiceCalibration calibration(clock, std::move(microphone));
    // Nobody moves the clock here, so a recording that waited out its 8 s would never end.
    EXPECT_TRUE(runTask(calibration.record(8s)).isEmpty());
}

} // namespace
