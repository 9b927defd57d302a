#include <benchmark/benchmark.h>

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
    LiquidOutline tracer;
    for ([[maybe_unused]] auto _ : state)
        benchmark::DoNotOptimize(tracer.trace(layout));
}
BENCHMARK_CAPTURE(outline, wings, QSizeF(278, 32))->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(outline, page, QSizeF(620, 500))->Unit(benchmark::kMicrosecond);

} // namespace
