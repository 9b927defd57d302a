#include <benchmark/benchmark.h>
#include <QAbstractEventDispatcher>
#include <QQmlEngine>
#include <QTimer>

#include "model/app_model.h"
#include "platform/screens.h"
#include "testing/run_task.h"
#include "ui/pet/pet_stage_controller.h"
#include "ui/pet/pet_stage_window.h"

using namespace vebo;

namespace {

/// The pet with its window, on whatever screen there is.
struct ShownPet {
    SystemClock clock;
    AppModel model{clock};
    PetSignals events;
    QQmlEngine engine;
    Overlays overlays{engine};
    PetStageController pet{model,
                           events,
                           {.notch = [] { return NotchGeometry::on(Screens::mainFrame()); },
                            .pointerX = [] { return 0; },
                            .sinceLastInput = [] { return 0ms; },
                            .reducesMotion = [] { return false; },
                            .allowsStage = [] { return true; }}};
    PetStageWindow window{pet, clock, overlays};

    bool isOnScreen(benchmark::State &state) const {
        if (window.view() && waitUntil([&] { return window.view()->isExposed(); }))
            return true;
        state.SkipWithError("no stage");
        return false;
    }
};

void pass(milliseconds time) {
    QEventLoop loop;
    QTimer::singleShot(time, Qt::PreciseTimer, &loop, &QEventLoop::quit);
    loop.exec();
}

void measureFrames(benchmark::State &state, const ShownPet &shown) {
    if (!shown.isOnScreen(state))
        return;
    constexpr double seconds = 3; // of the shortest scene here
    int frames = 0;
    const QObject watching;
    QObject::connect(shown.window.view(), &QQuickWindow::frameSwapped, &watching,
                     [&] { ++frames; });
    for ([[maybe_unused]] auto _ : state) {
        const std::clock_t before = std::clock();
        pass(milliseconds(qRound(1000 * seconds)));
        state.counters["framesASecond"] = frames / seconds;
        state.counters["processor%"] =
            100. * double(std::clock() - before) / CLOCKS_PER_SEC / seconds;
    }
    if (frames == 0)
        state.SkipWithError("nothing was drawn");
}

void petPlays(benchmark::State &state, PetSceneKind kind) {
    ShownPet shown;
    shown.pet.play({kind});
    measureFrames(state, shown);
}
BENCHMARK_CAPTURE(petPlays, weave, PetSceneKind::weave)->Iterations(1);
BENCHMARK_CAPTURE(petPlays, bloom, PetSceneKind::bloom)->Iterations(1);
BENCHMARK_CAPTURE(petPlays, knock, PetSceneKind::knock)->Iterations(1);

void petRingRuns(benchmark::State &state) {
    ShownPet shown;
    shown.pet.setPreviewRing(PetRingKind::alarm);
    measureFrames(state, shown);
}
BENCHMARK(petRingRuns)->Iterations(1);

/// After a scene.
void petRests(benchmark::State &state) {
    ShownPet shown;
    shown.pet.play({PetSceneKind::leftBehind});
    if (!shown.isOnScreen(state))
        return;
    if (!waitUntil([&] { return !shown.window.view(); }))
        return state.SkipWithError("the stage stays");
    pass(1s);
    int wakeUps = -1; // the end of the measurement is one
    const QObject watching;
    QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock,
                     &watching, [&] { ++wakeUps; });
    for ([[maybe_unused]] auto _ : state)
        pass(5s);
    state.counters["wakeUps"] = wakeUps;
}
BENCHMARK(petRests)->Iterations(1);

} // namespace
