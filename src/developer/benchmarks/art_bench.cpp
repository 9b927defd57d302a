/*
 * Times the two ways of a drawing: an SVG answer that is read, turned into the content for a paste
 * and put on the clipboard, and a symbol that is traced and laid out as strokes. Both check their
 * result in the timed loop, so that a failure is reported and can't pass for speed.
 */
#include <benchmark/benchmark.h>
#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>

#include "language/drawing_subjects.h"
#include "platform/desktop.h"
#include "screen/draw/art_paste.h"
#include "screen/draw/art_studio.h"
#include "screen/draw/stroke_layout.h"
#include "screen/draw/symbol_tracer.h"

using namespace vebo;

namespace {

/// Curves, circles and turned boxes all over the canvas, each filled and outlined.
QString fiveHundredShapes() {
    const char *const shapes[] = {
        R"(path d="M0 0 C20 -30 50 -10 40 20 S10 50 -10 30 Q-20 10 0 0Z")", R"(circle r="18")",
        R"(rect width="40" height="24")"};
    QString svg = R"(<svg viewBox="0 0 400 400"><g stroke="#332211" stroke-width="2">)";
    // The delimiter svg is needed because the text holds a bracket followed by a quote, which
    // would end a plain raw string. The largest colour, 499 * 30011 = 14975489, still fits into
    // six hex digits. The remainders keep x within 20 to 379 and y within 20 to 372; shape 10
    // lands at 30, 224.
    for (int index = 0; index < 500; ++index)
        svg += QString::asprintf(
            R"svg(<%s fill="#%06x" transform="translate(%d %d) rotate(%d)"/>)svg",
            shapes[index % 3], index * 30011, 20 + index * 37 % 360, 20 + index * 91 % 353, index);
    return svg + "</g></svg>";
}

void fiveHundredShapesOntoTheClipboard(benchmark::State &state, ArtPaste::Target target) {
    SystemClock clock;
    const Desktop desktop = Desktop::real(clock);
    const QString answer = fiveHundredShapes();
    for (auto _ : state) {
        const auto work = ArtStudio::read("shapes", answer);
        // If some shapes were dropped, the rest would look faster than it is.
        if (!work || work->art.shapes.size() != 500)
            return state.SkipWithError("not all were read");
        const TextBridge::Content content = ArtPaste::content(*work, target, clock.now());
        desktop.text->put(content);
        if (QGuiApplication::clipboard()->mimeData()->data(content.lastKey()).isEmpty())
            return state.SkipWithError("nothing is on the clipboard");
    }
}
BENCHMARK_CAPTURE(fiveHundredShapesOntoTheClipboard, picture, ArtPaste::Target::image)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(fiveHundredShapesOntoTheClipboard, excalidraw, ArtPaste::Target::excalidraw)
    ->Unit(benchmark::kMillisecond);

void strokesOfASilhouette(benchmark::State &state) {
    // Must not be empty, as its size is the divisor below.
    const QStringList symbols = DrawingSubjects::symbols();
    // The index goes round the symbols from one iteration to the next, so the result is a mean
    // over different silhouettes, not the time of one.
    for (qsizetype index = 0; auto _ : state) {
        const auto strokes = SymbolTracer::strokes(symbols[index++ % symbols.size()]);
        if (StrokeLayout::place(strokes, {0, 0, 800, 600}).isEmpty())
            return state.SkipWithError("there are no strokes");
    }
}
BENCHMARK(strokesOfASilhouette)->Unit(benchmark::kMillisecond);

} // namespace
