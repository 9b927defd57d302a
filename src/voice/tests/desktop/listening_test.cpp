/*
 * Plays recorded speech through the real sound system and checks that a command is heard just when
 * the wake word comes first. It runs on the system's clock, capture and recognizer, so it needs a
 * sound server with a device named micfeed that feeds the microphone.
 */
#include <gmock/gmock.h>

#include "system/process/process_runner.h"
#include "testing/run_task.h"
#include "testing/speech_recording.h"
#include "voice/voice_controller.h"

using namespace vebo;

namespace {

TEST(Listening, AnswersOnlyToItsName) {
    SystemClock clock;
    VoiceController voice(clock, AudioCapture::ofSystem(clock), SpeechRecognizer::ofSystem(clock));
    QStringList commands;
    int checks = 0;
    bool isActive = false;
    QObject::connect(&voice, &VoiceController::commandHeard,
                     [&](const QString &text) { commands.append(text); });
    QObject::connect(&voice, &VoiceController::activityChanged, [&](bool active) {
        isActive = active;
        // Adds one for each start of activity and nothing for its end.
        checks += active;
    });
    voice.setLocale("en-US");
    voice.setWakeWordEnabled(true);
    voice.start();

    for (const char *text : {"what time is it", "hey vebo what time is it"}) {
        const auto spoken = runTask(ProcessRunner::run(
            "/usr/bin/paplay", {"--device=micfeed", speechRecording(text)}, {}, 10s));
        EXPECT_EQ(spoken.status, 0);
        // The first recording must be dealt with before the next one plays, or the two would run
        // into one activity.
        ASSERT_TRUE(waitUntil([&] { return !isActive; }, 30s));
    }
    EXPECT_TRUE(waitUntil([&] { return !commands.isEmpty(); }));
    EXPECT_THAT(commands, testing::ElementsAre("what time is it"));
    // Both recordings wake the recognizer, but the one without the name gives no command.
    EXPECT_EQ(checks, 2);
}

} // namespace
