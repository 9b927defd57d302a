#include <benchmark/benchmark.h>
#include <QProcess>

#include "assistant/assistant.h"
#include "model/settings.h"
#include "model/state/setup_state.h"
#include "testing/fake_provider.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// From the start of another program that copies a key until the provider is asked about it.
void copiedKeyIsTested(benchmark::State &state) {
    if (!qEnvironmentVariableIsSet("VEBO_DESKTOP"))
        return state.SkipWithError(
            "only in the private desktop: src/testing/with-desktop vebo-bench");
    FakeProvider providers;
    providers.setManners("*", {"401"});
    SystemClock clock;
    AppModel model(clock);
    PetSignals pet;
    Outside outside = Outside::ofSystem(clock);
    outside.brains.providers = providers.address();
    Assistant assistant(clock, model, pet, std::move(outside));
    qputenv("VEBO_SETUPTEST", "0"); // no browser
    assistant.services().setup.startProviderSetup();
    qunsetenv("VEBO_SETUPTEST");

    const QByteArray key = "gsk_" + QByteArray(44, '7');
    for ([[maybe_unused]] auto _ : state) {
        QElapsedTimer time;
        double seconds = 0;
        providers.onRequest = [&](const FakeProvider::Request &request, const QString &) {
            if (request.head.contains(key))
                seconds = double(time.nsecsElapsed()) / 1e9;
        };
        QProcess copy;
        time.start();
        copy.start("xclip", {"-selection", "clipboard", "-quiet"});
        copy.write(key);
        copy.closeWriteChannel();
        const bool isTested = waitUntil([&] {
            return seconds > 0 && model.setup().setupCard()->state == SetupCard::State::failed;
        });
        copy.kill();
        copy.waitForFinished();
        if (!isTested)
            return state.SkipWithError("the key was not tested");
        state.SetIterationTime(seconds);
    }
}
BENCHMARK(copiedKeyIsTested)->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);

} // namespace
