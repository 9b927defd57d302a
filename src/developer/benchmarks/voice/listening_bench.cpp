// Run these in the private desktop: src/testing/with-desktop build/release/bin/vebo-voice-bench

#include <benchmark/benchmark.h>
#include <unistd.h>

#include "developer/benchmarks/process_use.h"
#include "platform/audio_file.h"
#include "platform/fake/recorded_sound.h"
#include "testing/run_task.h"
#include "testing/speech_recording.h"
#include "voice/voice_controller.h"

using namespace vebo;

namespace {

using Seconds = std::chrono::duration<double>;

struct Listener {
    VoiceController voice;
    QStringList commands;

    Listener(Clock &clock, std::unique_ptr<AudioCapture> microphone)
        : voice(clock, std::move(microphone), SpeechRecognizer::ofSystem(clock)) {
        QObject::connect(&voice, &VoiceController::commandHeard,
                         [this](const QString &text) { commands.append(text); });
        voice.setLocale("en-US");
        voice.setWakeWordEnabled(true);
        voice.start();
    }
};

/// The time is that of one processor core.
void tenSecondsInAQuietRoom(benchmark::State &state) {
    SystemClock clock;
    const Listener listener(clock, AudioCapture::ofSystem(clock));
    const auto pass = [](milliseconds time) {
        QEventLoop loop;
        QTimer::singleShot(time, &loop, &QEventLoop::quit);
        loop.exec();
    };
    pass(3s); // until all is loaded
    for (auto _ : state) {
        const double before = ProcessUse::processorSeconds(getpid());
        pass(10s);
        state.SetIterationTime(ProcessUse::processorSeconds(getpid()) - before);
    }
}
BENCHMARK(tenSecondsInAQuietRoom)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(2);

/// Without the silence by which a command ends.
void lastWordToCommand(benchmark::State &state) {
    constexpr milliseconds silence = 1400ms;
    const AudioBuffer loading(4 * audioRate, 0);
    const AudioBuffer speech =
        loading + readAudioFile(speechRecording("hey vebo what time is it")).value();
    const auto lastSound = std::find_if(speech.rbegin(), speech.rend(),
                                        [](float sample) { return std::abs(sample) > 0.02F; });
    const milliseconds length = soundLength(speech.rend() - lastSound);
    SystemClock clock;
    for (auto _ : state) {
        const milliseconds start = clock.uptime();
        const Listener listener(clock, std::make_unique<RecordedSound>(clock, speech));
        if (!waitUntil([&] { return !listener.commands.isEmpty(); }))
            return state.SkipWithError("no command was heard");
        state.SetIterationTime(Seconds(clock.uptime() - start - length - silence).count());
    }
}
BENCHMARK(lastWordToCommand)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);

} // namespace
