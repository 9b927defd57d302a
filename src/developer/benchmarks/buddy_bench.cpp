/*
 * Measures how many frames the orb gets while it moves, and how much of the processor that takes.
 * ShownBuddy builds the controller with its panels and waits for a window that is exposed;
 * orbMoves() then starts a movement as a coroutine and runs an event loop until quitAfter() ends
 * it. The window's frameSwapped signal counts the frames meanwhile.
 */
#include <benchmark/benchmark.h>
#include <QQmlEngine>

#include "developer/pages/buddy_states.h"
#include "model/app_model.h"
#include "model/buddy/buddy_controller.h"
#include "platform/screens.h"
#include "testing/run_task.h"
#include "ui/buddy/buddy_panels.h"
#include "ui/kit/view_model.h"

using namespace vebo;

namespace {

/// The buddy with its overlay, on whatever screen there is.
struct ShownBuddy {
    ShownBuddy() { showModel(engine, model); }

    // The order matters: the members are built from top to bottom and destroyed in reverse, and
    // the panels at the end hold on to most of those above.
    SystemClock clock;
    AppModel model{clock};
    QQmlEngine engine;
    Overlays overlays{engine};
    Screens screens;
    BuddyController buddy{clock,
                          {.notch = [] { return NotchGeometry::on(Screens::mainFrame()); },
                           .pointer = [] { return QPointF(700, 400); }}};
    BuddyPanels panels{buddy, clock, overlays, screens};

    /// Brings the orb out; nothing where there is no overlay.
    QQuickView *open(benchmark::State &state) {
        // The orb has to appear before its view is asked for and awaited.
        buddy.appear();
        QQuickView *view = panels.mainView();
        if (view && view->rootObject() && waitUntil([&] { return view->isExposed(); }))
            return view;
        state.SkipWithError("no overlay");
        return nullptr;
    }
};

Task<> fly(BuddyController &buddy, QList<BuddyStop> stops) {
    // Three rounds make the flight long enough to measure. The stops are the coroutine's own copy,
    // since it goes on after the caller's list is gone.
    for (const BuddyStop &stop : stops + stops + stops) {
        buddy.point(stop, BuddyController::Circle::yes);
        // Without this wait, the next stop would be given while the orb is still on its way.
        co_await buddy.landing();
    }
}

/// While the orb rests at a mark, it needs only half of the frames.
Task<> tour(BuddyController &buddy, QList<BuddyStop> stops) {
    return buddy.tour(std::move(stops), 1600ms);
}

Task<> quitAfter(Task<> work, QEventLoop &loop) {
    co_await work;
    loop.quit();
}

void orbMoves(benchmark::State &state, Task<> (*move)(BuddyController &, QList<BuddyStop>)) {
    ShownBuddy shown;
    QQuickView *view = shown.open(state);
    if (!view)
        return;
    int frames = 0;
    QEventLoop loop;
    // The loop is the context of the connection, so the counting ends with it, before the frame
    // counter goes out of scope.
    QObject::connect(view, &QQuickWindow::frameSwapped, &loop, [&] { ++frames; });
    for ([[maybe_unused]] auto _ : state) {
        const std::clock_t before = std::clock();
        const milliseconds start = shown.clock.uptime();
        const TaskSlot moving(
            quitAfter(move(shown.buddy, madeUpStops(Screens::mainFrame().center())), loop));
        loop.exec();
        const double seconds = double((shown.clock.uptime() - start).count()) / 1000;
        state.counters["framesASecond"] = frames / seconds;
        // std::clock() adds up the processor time of the whole process: 0.3 s within 2 s give 15
        // %, and several busy threads can exceed 100 %.
        state.counters["processor%"] =
            100. * double(std::clock() - before) / CLOCKS_PER_SEC / seconds;
    }
    // A window that is exposed but gets no frames would otherwise pass as a very cheap one.
    if (frames == 0)
        state.SkipWithError("nothing was drawn");
}
BENCHMARK_CAPTURE(orbMoves, flying, fly)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(orbMoves, touring, tour)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
