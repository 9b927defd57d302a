// Run these in the private desktop: src/testing/with-desktop build/release/bin/vebo-bench

#include <benchmark/benchmark.h>

#include "testing/loudspeakers.h"
#include "testing/run_task.h"
#include "voice/speaker.h"

using namespace vebo;

namespace {

using Time = Loudspeakers::Time;

double seconds(Time from, Time to) {
    return std::chrono::duration<double>(to - from).count();
}

/// Says a short line until its first sample is heard, then stops it and waits for silence.
void sayAndStop(benchmark::State &state, bool measuresStop) {
    SystemClock clock;
    Speaker speaker(clock);
    Loudspeakers loudspeakers;
    for (auto _ : state) {
        loudspeakers.firstSound.reset();
        const Time asked = Time::clock::now();
        speaker.say("It's a quarter past ten.", SpeechKind::answer);
        waitUntil([&] { return loudspeakers.firstSound.has_value(); });

        const Time stopped = Time::clock::now();
        speaker.stop();
        waitUntil([&] { return Time::clock::now() - *loudspeakers.lastSound > 200ms; });
        state.SetIterationTime(measuresStop
                                   ? std::max(0.0, seconds(stopped, *loudspeakers.lastSound))
                                   : seconds(asked, *loudspeakers.firstSound));
    }
}

void textToFirstSound(benchmark::State &state) {
    sayAndStop(state, false);
}
BENCHMARK(textToFirstSound)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(20);

void stopToSilence(benchmark::State &state) {
    sayAndStop(state, true);
}
BENCHMARK(stopToSilence)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(20);

} // namespace
