/*
 * Measures what the buddy and the pet cost, both while they move and at rest. Surroundings holds
 * what the two share. measureFrames() waits for the window, counts its frames and sets them
 * against the time and the processor time that `watch` takes; the orb's `watch` ends with its
 * movement, the pet's after a fixed time. petRests() counts instead how often the event loop goes
 * to sleep once the stage is gone.
 */
#include <benchmark/benchmark.h>
#include <QAbstractEventDispatcher>
#include <QQmlEngine>
#include <QTimer>

#include "developer/pages/buddy_states.h"
#include "model/app_model.h"
#include "model/buddy/buddy_controller.h"
#include "platform/screens.h"
#include "testing/run_task.h"
#include "ui/buddy/buddy_panels.h"
#include "ui/kit/view_model.h"
#include "ui/pet/pet_stage_controller.h"
#include "ui/pet/pet_stage_window.h"

using namespace vebo;

namespace {

/// What the pet and the buddy need, on whatever screen there is.
struct Surroundings {
    // The overlays are given the engine, so it stands above them and outlives them.
    SystemClock clock;
    AppModel model{clock};
    QQmlEngine engine;
    Overlays overlays{engine};
    Screens screens;
};

NotchGeometry notch() {
    return NotchGeometry::on(Screens::mainFrame());
}

bool isOnScreen(const QQuickView *view, benchmark::State &state) {
    // Waiting keeps the time that the window needs to come up out of the measurement. A null view
    // fails at once.
    if (view && waitUntil([&] { return view->isExposed(); }))
        return true;
    state.SkipWithError("nothing on the screen");
    return false;
}

/// What is drawn, and what that costs, while something moves for as long as `watch` takes.
template <typename Watch>
void measureFrames(benchmark::State &state, const QQuickView *view, Watch watch) {
    if (!isOnScreen(view, state))
        return;
    int frames = 0;
    // This is the context of the connection and ends it on return, while the counter still exists.
    const QObject watching;
    QObject::connect(view, &QQuickWindow::frameSwapped, &watching, [&] { ++frames; });
    for ([[maybe_unused]] auto _ : state) {
        const std::clock_t before = std::clock();
        QElapsedTimer time;
        time.start();
        watch();
        // elapsed() counts whole milliseconds, so `watch` has to last far longer than one; the
        // division below needs a time above zero.
        const double seconds = double(time.elapsed()) / 1000;
        state.counters["framesASecond"] = frames / seconds;
        state.counters["processor%"] =
            100. * double(std::clock() - before) / CLOCKS_PER_SEC / seconds;
    }
    if (frames == 0)
        state.SkipWithError("nothing was drawn");
}

Task<> fly(BuddyController &buddy, QList<BuddyStop> stops) {
    // The sum is a temporary list that the loop keeps alive, across the waits too.
    for (const BuddyStop &stop : stops + stops + stops) {
        buddy.point(stop, BuddyController::Circle::yes);
        co_await buddy.landing();
    }
}

/// While the orb rests at a mark, it needs only half of the frames.
Task<> tour(BuddyController &buddy, QList<BuddyStop> stops) {
    return buddy.tour(std::move(stops), 1600ms);
}

Task<> quitAfter(Task<> work, QEventLoop &loop) {
    // The loop has to outlive this coroutine. Its quit() is what lets the measurement go on.
    co_await work;
    loop.quit();
}

void orbMoves(benchmark::State &state, Task<> (*move)(BuddyController &, QList<BuddyStop>)) {
    Surroundings around;
    showModel(around.engine, around.model);
    BuddyController buddy(around.clock,
                          {.notch = notch, .pointer = [] { return QPointF(700, 400); }});
    const BuddyPanels panels(buddy, around.clock, around.overlays, around.screens);
    // Comes before mainView(), whose window is then awaited.
    buddy.appear();
    measureFrames(state, panels.mainView(), [&] {
        QEventLoop loop;
        // The movement runs only while the loop below does. The slot is declared after the loop
        // and so is destroyed first.
        const TaskSlot moving(
            quitAfter(move(buddy, madeUpStops(Screens::mainFrame().center())), loop));
        loop.exec();
    });
}
BENCHMARK_CAPTURE(orbMoves, flying, fly)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(orbMoves, touring, tour)->Iterations(1)->Unit(benchmark::kMillisecond);

void pass(milliseconds time) {
    QEventLoop loop;
    // The event loop runs on meanwhile, so animations and drawing continue, as they wouldn't in a
    // sleep. Qt's usual timers may be off by 5 %, which is 150 ms in 3 s; hence the precise one.
    QTimer::singleShot(time, Qt::PreciseTimer, &loop, &QEventLoop::quit);
    loop.exec();
}

// As a base, the surroundings are complete before the pet is built, and are destroyed after it.
struct ShownPet : Surroundings {
    PetSignals events;
    // Fixed answers take the place of the real pointer, input and settings, so that what happens
    // on the machine can't change or prevent a scene.
    PetStageController pet{model,
                           events,
                           {.notch = notch,
                            .pointerX = [] { return 0; },
                            .sinceLastInput = [] { return 0ms; },
                            .reducesMotion = [] { return false; },
                            .allowsStage = [] { return true; }}};
    PetStageWindow window{pet, clock, overlays};

    void measure(benchmark::State &state) const {
        measureFrames(state, window.view(), [] { pass(3s); }); // the shortest scene here
    }
};

void petPlays(benchmark::State &state, PetSceneKind kind) {
    ShownPet shown;
    // The scene starts before the window is looked for; measure() waits for it.
    shown.pet.play({kind});
    shown.measure(state);
}
BENCHMARK_CAPTURE(petPlays, weave, PetSceneKind::weave)->Iterations(1);
BENCHMARK_CAPTURE(petPlays, bloom, PetSceneKind::bloom)->Iterations(1);
BENCHMARK_CAPTURE(petPlays, knock, PetSceneKind::knock)->Iterations(1);

void petRingRuns(benchmark::State &state) {
    ShownPet shown;
    shown.pet.setPreviewRing(PetRingKind::alarm);
    shown.measure(state);
}
BENCHMARK(petRingRuns)->Iterations(1);

/// After a scene.
void petRests(benchmark::State &state) {
    ShownPet shown;
    shown.pet.play({PetSceneKind::leftBehind});
    // The stage must have been seen first. Otherwise a view that isn't there yet would be taken
    // for one that has gone.
    if (!isOnScreen(shown.window.view(), state))
        return;
    if (!waitUntil([&] { return !shown.window.view(); }))
        return state.SkipWithError("the stage stays");
    // Lets what the end of the scene still sets off run out, so that it isn't counted as rest.
    pass(1s);
    int wakeUps = -1; // the end of the measurement is one
    const QObject watching;
    // The signal comes each time the loop is about to sleep. If it sleeps through the five seconds
    // in one go, -1 becomes 0; a timer left running at 10 a second would add about 50.
    QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock,
                     &watching, [&] { ++wakeUps; });
    for ([[maybe_unused]] auto _ : state)
        pass(5s);
    state.counters["wakeUps"] = wakeUps;
}
BENCHMARK(petRests)->Iterations(1);

} // namespace
