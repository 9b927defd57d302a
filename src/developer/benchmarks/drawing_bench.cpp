/*
 * Times single frames without a window: the tracing of the notch's outline at two sizes, and
 * mascots painted into a picture in memory.
 */
#include <benchmark/benchmark.h>

#include "ui/mascot/mascot_frame.h"
#include "ui/panel/liquid_outline.h"

using namespace vebo;

namespace {

/// One frame of the notch's shape while it moves.
void outline(benchmark::State &state, QSizeF bodySize) {
    const NotchLayout layout{.bodySize = bodySize,
                             .bottomRadius = 14,
                             .wingSize = {36, 32},
                             .wingSpread = 117,
                             .dripSize = {200, 34},
                             .dripTop = 10,
                             .shoulders = 12};
    // One tracer serves all iterations, so what it may keep between frames counts as it would in a
    // running movement.
    LiquidOutline tracer;
    // Keeps the compiler from dropping a result that nobody uses.
    for ([[maybe_unused]] auto _ : state)
        benchmark::DoNotOptimize(tracer.trace(layout));
}
BENCHMARK_CAPTURE(outline, wings, QSizeF(278, 32))->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(outline, page, QSizeF(620, 500))->Unit(benchmark::kMicrosecond);

/// One frame of a mascot that moves.
void mascot(benchmark::State &state, MascotKind kind) {
    const double side = double(state.range(0));
    QImage picture(int(side), int(side), QImage::Format_ARGB32_Premultiplied);
    double time = 0;
    for ([[maybe_unused]] auto _ : state) {
        // Without this, the frames would pile up on one another. The painter of the frame before
        // is gone by now.
        picture.fill(Qt::transparent);
        QPainter painter(&picture);
        painter.setRenderHint(QPainter::Antialiasing);
        // Time goes on by 16 ms a frame, about 60 frames a second, so that different poses are
        // painted and not one again and again.
        paintMascot(painter, kind,
                    {.size = {side, side}, .time = time += 0.016, .tint = Qt::white});
    }
}
BENCHMARK_CAPTURE(mascot, vebo, MascotKind::vebo)->Arg(24)->Arg(56)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(mascot, mochi, MascotKind::mochi)->Arg(56)->Unit(benchmark::kMicrosecond);

} // namespace
