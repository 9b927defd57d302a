// Run these in the private desktop: src/testing/with-desktop build/release/bin/vebo-bench

#include <benchmark/benchmark.h>

#include "assistant/assistant.h"
#include "testing/desktop_user.h"
#include "testing/loudspeakers.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

using Time = Loudspeakers::Time;

double seconds(Time from, Time to) {
    return std::chrono::duration<double>(to - from).count();
}

/// Asks for the time until the first sample of the answer is heard, then presses Escape in another
/// program and waits for silence.
void askAndStop(benchmark::State &state, bool measuresStop) {
    // The benchmark presses real keys and listens to the loudspeakers, so it refuses to run on a
    // desktop that somebody uses.
    if (!qEnvironmentVariableIsSet("VEBO_DESKTOP"))
        return state.SkipWithError("only in the private desktop");
    SystemClock clock;
    AppModel model(clock);
    PetSignals pet;
    Assistant vebo(clock, model, pet);
    DesktopUser user;
    Loudspeakers loudspeakers;
    for (auto _ : state) {
        // Without this, the sound of the round before would count as the answer to this one.
        loudspeakers.firstSound.reset();
        const Time asked = Time::clock::now();
        vebo.handleUtterance("what time is it");
        if (!waitUntil([&] { return loudspeakers.firstSound.has_value(); }))
            return state.SkipWithError("nothing was said");

        // Both benchmarks go on to the Escape, whichever time they report, so that the next round
        // begins in silence.
        const Time stopped = Time::clock::now();
        user.press({"Escape"});
        // Silence can be told only afterwards, when 200 ms have passed without a sound. This wait
        // isn't part of the result, which ends with the last sound itself.
        if (!waitUntil([&] { return Time::clock::now() - *loudspeakers.lastSound > 200ms; }))
            return state.SkipWithError("Escape didn't silence it");
        // If the last sound came 3 ms before Escape was pressed, the difference is negative and
        // counts as 0.
        state.SetIterationTime(measuresStop
                                   ? std::max(0.0, seconds(stopped, *loudspeakers.lastSound))
                                   : seconds(asked, *loudspeakers.firstSound));
    }
}

void requestToFirstSound(benchmark::State &state) {
    askAndStop(state, false);
}
// With manual time the benchmark reports what SetIterationTime() was given, and not the waiting
// around it.
BENCHMARK(requestToFirstSound)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(20);

void escapeToSilence(benchmark::State &state) {
    askAndStop(state, true);
}
BENCHMARK(escapeToSilence)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(20);

} // namespace
