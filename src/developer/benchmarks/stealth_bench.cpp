// Run these in the private desktop: src/testing/with-desktop build/release/bin/vebo-bench

#include <benchmark/benchmark.h>

#include "assistant/assistant.h"
#include "developer/benchmarks/process_use.h"
#include "model/settings.h"
#include "model/state/brains_state.h"
#include "platform/audio_file.h"
#include "platform/fake/fake_audio_use.h"
#include "platform/fake/fake_microphone.h"
#include "platform/fake/recorded_sound.h"
#include "testing/fake_ollama.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "testing/speech_recording.h"

using namespace vebo;

namespace {

/// Vebo with a local model, and with the real recognisers, while the user is in a call.
struct Overhearing {
    FakeOllama server;
    int questions = 0;
    AppModel model;
    PetSignals pet;
    QList<const SpeechRecognizer *> recognizers;
    std::unique_ptr<AudioCapture> othersVoices;
    std::optional<Assistant> vebo;

    explicit Overhearing(Clock &clock)
        : model(clock) {
        Settings::shared().setLocaleID("en-US");
        server.manners = {"quickly TOPIC: Geography\nIt is a large city on a river."};
        server.onQuestion = [this] {
            const bool onlyLoads =
                server.questions.takeLast()["options"].toObject()["num_predict"] == 1;
            questions += !onlyLoads;
        };
        Outside outside = Outside::ofSystem(clock);
        outside.brains.modelServer = server.address();
        outside.stealth.recognizer = [this, &clock] {
            auto made = SpeechRecognizer::ofSystem(clock);
            recognizers.append(made.get());
            return made;
        };
        outside.stealth.program = [this](const QString &) { return std::move(othersVoices); };
        auto use = std::make_unique<FakeAudioUse>();
        use->recording = {"zoom"};
        outside.audioUse = std::move(use);
        vebo.emplace(clock, model, pet, std::move(outside));
        waitUntil([this] { return model.brains().brainReady(); });
    }

    void listenTo(std::unique_ptr<AudioCapture> sound) {
        othersVoices = std::move(sound);
        vebo->services().stealth.setStealth(true);
    }
    bool hasCaughtUp() const {
        return std::ranges::all_of(recognizers, [](auto *one) { return one->backlog() == 0ms; });
    }
};

AudioBuffer spoken(const QString &text, const QString &voice = "rms") {
    return readAudioFile(speechRecording(text, voice)).value();
}

/// Without the second of silence by which an utterance ends.
void lastWordToModel(benchmark::State &state) {
    if (!qEnvironmentVariableIsSet("VEBO_DESKTOP"))
        return state.SkipWithError("only in the private desktop");
    const AudioBuffer loading(4 * audioRate);
    const AudioBuffer speech = loading + spoken("what is the capital of france");
    const auto last = std::find_if(speech.rbegin(), speech.rend(),
                                   [](float sample) { return std::abs(sample) > 0.02F; });
    const milliseconds length = soundLength(speech.rend() - last);
    SystemClock clock;
    for (auto _ : state) {
        Overhearing call(clock);
        const milliseconds start = clock.uptime();
        call.listenTo(std::make_unique<RecordedSound>(clock, speech));
        if (!waitUntil([&] { return call.questions > 0; }, 30s))
            return state.SkipWithError("the model was not asked");
        state.SetIterationTime(
            std::chrono::duration<double>(clock.uptime() - start - length - 1s).count());
    }
}
BENCHMARK(lastWordToModel)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);

/// As fast as it is recognised, which takes some minutes. The memory is that of all processes.
void anHourOfTalk(benchmark::State &state) {
    if (!qEnvironmentVariableIsSet("VEBO_DESKTOP"))
        return state.SkipWithError("only in the private desktop");
    AudioBuffer talk;
    for (const char *voice : {"rms", "slt", "awb"})
        for (const char *text :
             {"what is the capital of france", "we had a long meeting about the budget yesterday",
              "let's talk about the new office", "how many people live in that city",
              "i think that we should ask the others first", "can you hear me"})
            talk += spoken(text, voice) + AudioBuffer(audioRate * 3 / 2);

    for (auto _ : state) {
        ManualClock clock;
        Overhearing call(clock);
        auto *const line = new FakeMicrophone;
        call.listenTo(std::unique_ptr<AudioCapture>(line));
        constexpr milliseconds length = 100ms;
        constexpr qsizetype size = audioRate * length / 1s;
        for (qsizetype piece = 0; piece * length < 1h; ++piece) {
            clock.advance(length);
            line->hear(talk.mid(piece % (talk.size() / size) * size, size));
            waitUntil([&] { return call.hasCaughtUp(); });
            if (piece * length == 5min)
                state.counters["MBAfter5min"] = ProcessUse::privateMegabytes(getpid());
        }
        state.counters["MBAfter1h"] = ProcessUse::privateMegabytes(getpid());
        state.counters["questions"] = call.questions;
        if (call.questions == 0)
            state.SkipWithError("the model was not asked");
    }
}
BENCHMARK(anHourOfTalk)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace
