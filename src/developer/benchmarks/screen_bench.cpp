#include <benchmark/benchmark.h>
#include <QGuiApplication>
#include <QPainter>
#include <QRasterWindow>

#include "platform/accessibility.h"
#include "platform/text_recognizer.h"
#include "screen/perceive/perceiver.h"
#include "screen/perceive/screen_stream.h"
#include "screen/tests/real_screen.h"

using namespace vebo;

namespace {

bool startForm(benchmark::State &state, RealScreen &screen, int buttons) {
    if (QGuiApplication::platformName() == "xcb" && screen.startForm(buttons))
        return true;
    state.SkipWithError("this needs the private desktop");
    return false;
}

void scanOfAThousandControls(benchmark::State &state) {
    RealScreen screen;
    if (!startForm(state, screen, 1000))
        return;
    const auto all =
        runTask(screen.desktop.accessibility->read(screen.eyes.apps.front()->windows, {}));
    if (!all.at(0).find([](const UINode &node) { return node.name == "999"; }))
        return state.SkipWithError("not all were read");
    for (auto _ : state)
        benchmark::DoNotOptimize(screen.scan("send"));
}
BENCHMARK(scanOfAThousandControls)->Unit(benchmark::kMillisecond)->UseRealTime();

/// Some 120 words, none of which stood in the picture before.
QImage ordinaryScreen(int variant) {
    QImage picture(1440, 900, QImage::Format_RGB32);
    picture.fill(QColor(250 - variant % 2 * 20, 250, 250));
    QPainter painter(&picture);
    painter.fillRect(0, 0, 240, 900, QColor(40, 44 + variant % 2 * 20, 52));
    QFont font("Inter");
    font.setPixelSize(13 + variant % 2);
    painter.setFont(font);
    for (int row = 0; row < 12; ++row) {
        painter.setPen(Qt::white);
        painter.drawText(20, 60 + row * 60, QString("Folder %1").arg(row + 10));
        painter.setPen(Qt::black);
        painter.drawText(280, 60 + row * 60,
                         QString("The report of week %1 is ready today").arg(row + 10));
    }
    return picture;
}

void textOfAnOrdinaryScreen(benchmark::State &state) {
    RealScreen screen;
    const QImage pictures[] = {ordinaryScreen(0), ordinaryScreen(1)};
    auto next = [&, turn = 0]() mutable {
        return runTask(screen.desktop.textRecognizer->read(pictures[turn++ % 2], screen.display))
            .value_or(QList<TextBox>());
    };
    if (next().size() < 24)
        return state.SkipWithError("not all was read");
    for (auto _ : state)
        benchmark::DoNotOptimize(next());
}
BENCHMARK(textOfAnOrdinaryScreen)->Unit(benchmark::kMillisecond)->UseRealTime();

/// Vebo's transparent window, which lies over the whole screen while it acts.
struct Overlay : QRasterWindow {
    Overlay() {
        QSurfaceFormat transparent;
        transparent.setAlphaBufferSize(8);
        setFormat(transparent);
        setFlags(Qt::BypassWindowManagerHint | Qt::WindowTransparentForInput);
        setGeometry(0, 0, 1440, 900);
        show();
    }
    void paintEvent(QPaintEvent *) override { QPainter(this).fillRect(700, 100, 40, 40, Qt::red); }
};

void fromSettledScreenToRequest(benchmark::State &state) {
    RealScreen screen;
    if (!startForm(state, screen, 64))
        return;
    const Overlay overlay;
    ScreenStream stream(screen.clock, screen.desktop);
    stream.start(screen.display.center());
    const auto observe = [&] {
        return runTask(Perceiver::observe(screen.clock, screen.eyes, stream, "send"));
    };
    if (const auto first = observe(); !first || first->observation.elements.size() < 40)
        return state.SkipWithError("not all was seen");
    for (auto _ : state) {
        state.PauseTiming();
        (void)runTask(screen.desktop.keyboard->type("new "));
        state.ResumeTiming();
        benchmark::DoNotOptimize(observe());
    }
}
BENCHMARK(fromSettledScreenToRequest)->Unit(benchmark::kMillisecond)->UseRealTime();

void watchingTheScreen(benchmark::State &state) {
    RealScreen screen;
    if (!startForm(state, screen, 0))
        return;
    const Overlay overlay;
    ScreenStream stream(screen.clock, screen.desktop);
    stream.start(screen.display.center());
    const auto first = runTask(stream.current());
    if (!first)
        return state.SkipWithError("no picture");
    const std::clock_t before = std::clock();
    const milliseconds begin = screen.clock.uptime();
    for (auto _ : state)
        runTask(stream.settle({first->image, screen.display}, 600ms, 2s));
    state.counters["percent of a core"] = 1e5 * double(std::clock() - before) / CLOCKS_PER_SEC /
                                          double((screen.clock.uptime() - begin).count());
}
BENCHMARK(watchingTheScreen)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);

} // namespace
