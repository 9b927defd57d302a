#include <benchmark/benchmark.h>
#include <QQmlEngine>

#include "developer/pages/buddy_states.h"
#include "model/tests/fake_skill_io.h"
#include "platform/fake/fake_desktop.h"
#include "platform/fake/fake_screen.h"
#include "screen/guide/screen_guide.h"
#include "screen/perceive/perception.h"
#include "testing/run_task.h"
#include "ui/buddy/buddy_panels.h"
#include "ui/kit/view_model.h"

using namespace vebo;

namespace {

/// The buddy with its overlay, on whatever screen there is.
struct ShownBuddy {
    ShownBuddy() { showModel(engine, io.model()); }

    SystemClock clock;
    FakeSkillIO io{clock};
    QQmlEngine engine;
    Overlays overlays{engine};
    Screens screens;
    BuddyController buddy{clock,
                          {.notch = [] { return NotchGeometry::on(Screens::mainFrame()); },
                           .pointer = [] { return QPointF(700, 400); }}};
    BuddyPanels panels{buddy, clock, overlays, screens};

    /// Brings the orb out; nothing where there is no overlay.
    QQuickView *open(benchmark::State &state) {
        buddy.appear();
        QQuickView *view = panels.mainView();
        if (view && view->rootObject() && waitUntil([&] { return view->isExposed(); }))
            return view;
        state.SkipWithError("no overlay");
        return nullptr;
    }
};

Task<> fly(BuddyController &buddy, QList<BuddyStop> stops) {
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
    QObject::connect(view, &QQuickWindow::frameSwapped, &loop, [&] { ++frames; });
    for ([[maybe_unused]] auto _ : state) {
        const std::clock_t before = std::clock();
        const milliseconds start = shown.clock.uptime();
        const TaskSlot moving(
            quitAfter(move(shown.buddy, madeUpStops(Screens::mainFrame().center())), loop));
        loop.exec();
        const double seconds = double((shown.clock.uptime() - start).count()) / 1000;
        state.counters["framesASecond"] = frames / seconds;
        state.counters["processor%"] =
            100. * double(std::clock() - before) / CLOCKS_PER_SEC / seconds;
    }
    if (frames == 0)
        state.SkipWithError("nothing was drawn");
}
BENCHMARK_CAPTURE(orbMoves, flying, fly)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(orbMoves, touring, tour)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Points beside one of many buttons, and notes when it did.
struct QuickBrain : Brain {
    QElapsedTimer sinceReply;

    Task<Result<BrainAnswer>> ask(BrainQuestion) override {
        sinceReply.start();
        co_return BrainAnswer{R"(It's up there. {"point_2d": [100, 100], "label": "Export"})"};
    }
};

/// From the model's reply to the first frame in which the orb has left its place.
void orbLeavesAfterTheReply(benchmark::State &state) {
    ShownBuddy shown;
    QQuickView *view = shown.open(state);
    if (!view)
        return;
    FakeDesktop desktop;
    const QRectF display = desktop.screen->displays.first();
    std::vector<UINode> buttons;
    for (int number = 0; number < 100; ++number)
        buttons.push_back(fakeNode(UINode::Role::button, QString("Export %1").arg(number),
                                   QRectF(14 * number, 800, 14, 20)));
    desktop.openWindows = {{.id = 1, .frame = display}};
    desktop.screen->controls[1] = fakeNode(UINode::Role::window, "Notes", display, buttons);
    Perception eyes{desktop, {desktop, [] { return QList<AppEntry>(); }}};
    QuickBrain brains;
    ScreenGuide guide(shown.clock, shown.io, eyes, shown.buddy, brains);

    const BuddyModel &orb = shown.buddy.model();
    std::optional<double> seconds;
    const QObject watching;
    QObject::connect(view, &QQuickWindow::frameSwapped, &watching, [&] {
        if (!seconds && orb.phase() == BuddyModel::Phase::flying && orb.scale() > 1)
            seconds = double(brains.sinceReply.nsecsElapsed()) / 1e9;
    });
    for ([[maybe_unused]] auto _ : state) {
        guide.showMe("where is export");
        seconds.reset();
        if (!waitUntil([&] { return seconds.has_value(); }))
            return state.SkipWithError("the orb didn't move");
        state.SetIterationTime(*seconds);
    }
}
BENCHMARK(orbLeavesAfterTheReply)->UseManualTime()->Iterations(20)->Unit(benchmark::kMillisecond);

} // namespace
