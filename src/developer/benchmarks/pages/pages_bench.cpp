// vebo-pages-bench measures how fast the pages of the open notch appear and long texts are shown.

#include <benchmark/benchmark.h>
#include <QGuiApplication>
#include <QQmlComponent>
#include <QQuickItem>
#include <QTemporaryDir>

#include "developer/benchmarks/bench_tools.h"
#include "developer/pages/named_states.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"
#include "system/agent_programs/claude_stream.h"
#include "testing/manual_clock.h"
#include "ui/markdown/markdown_reader.h"

using namespace vebo;

namespace {

QString markdown(qsizetype length) {
    // One of each common kind of block, so that the repeated text keeps all parts of the reader
    // busy.
    const QString part = "## What has changed\n\nThe reader goes **once** through the lines, and "
                         "`parse` keeps what it knows; see [the notes](https://example.org/a).\n\n"
                         "- It reads a growing text from its last block on\n"
                         "  - and never fails\n- [x] It is tested\n\n"
                         "| Length | Time |\n|---|---|\n| 1,000 | 0.1 ms |\n\n"
                         "```cpp\nfor (const Block &block : blocks) // in order\n    draw(block);\n"
                         "```\n\n> Everything that is nothing else is a paragraph.\n\n";
    // The extra repetition covers the remainder: were the part 400 characters long, 1,000 would
    // need 1000 / 400 + 1 = 3 of them, cut from 1,200 to 1,000. The cut may fall in the middle of
    // a block.
    return part.repeated(length / part.size() + 1).first(length);
}

void markdownIsRead(benchmark::State &state) {
    const QString text = markdown(100'000);
    for ([[maybe_unused]] auto _ : state)
        benchmark::DoNotOptimize(Markdown::parse(text));
}
BENCHMARK(markdownIsRead)->Unit(benchmark::kMillisecond);

/// A long text on a page, seen through a window.
class LongText {
public:
    explicit LongText(const QString &text) {
        view_.engine()->addImportPath("qrc:/");
        view_.setColor(Qt::black);
        QQmlComponent component(view_.engine());
        // The alias and contentHeight let the C++ side set the text and learn its height through
        // the page alone. The text starts empty, so the first one takes the same way through
        // setText as later changes.
        component.setData("import QtQuick\nimport Vebo\n"
                          "Flickable {\n"
                          "    property alias text: words.text\n"
                          "    width: 584; height: 400; contentHeight: words.height\n"
                          "    MarkdownView { id: words; width: 584; text: '' }\n"
                          "}",
                          {});
        page_ = qobject_cast<QQuickItem *>(component.create());
        view_.resize(584, 400);
        view_.setContent({}, nullptr, page_);
        view_.show();
        setText(text);
        draw();
    }

    void setText(const QString &text) {
        page_->setProperty("text", text);
        // Lets work that was queued by the change run now, so that it falls into the time of the
        // caller.
        QCoreApplication::processEvents();
    }
    void scrollTo(double y) { page_->setProperty("contentY", y); }
    double height() const { return page_->property("contentHeight").toDouble(); }
    // Grabbing the window makes it render a whole frame before returning, which a mere request to
    // update would not.
    void draw() { benchmark::DoNotOptimize(view_.grabWindow()); }

private:
    QQuickView view_;
    QQuickItem *page_;
};

/// One frame of scrolling; 60 a second leave 16 ms for each.
void markdownScrolls(benchmark::State &state) {
    LongText text(markdown(100'000));
    // The height is waited for because the text may not be laid out at once; scrolling a page that
    // is still short would measure too little.
    while (text.height() < 10'000)
        QCoreApplication::processEvents();
    double y = 0;
    for ([[maybe_unused]] auto _ : state) {
        // Moves by 7 pixels until the lower edge of the window reaches the end, then starts again
        // at the top. With a height of 12,000, y = 11,599 still goes on to 11,606, and from there
        // back to 0.
        text.scrollTo(y = y + 400 < text.height() ? y + 7 : 0);
        text.draw();
    }
}
BENCHMARK(markdownScrolls)->Unit(benchmark::kMillisecond);

/// What a piece of an answer costs when so much of it is there already.
void markdownGrows(benchmark::State &state) {
    // The reserve is far more than is used: 2,000 iterations of 5 characters add 10,000, so
    // first() never asks for more than there is.
    const QString whole = markdown(state.range(0) + 1'000'000);
    qsizetype length = state.range(0);
    LongText text(whole.first(length));
    for ([[maybe_unused]] auto _ : state)
        text.setText(whole.first(length += 5));
}
// The number of iterations is fixed because the text grows with each one; the figures then stand
// for 1,000 to 11,000 and for 100,000 to 110,000 characters.
BENCHMARK(markdownGrows)->Arg(1'000)->Arg(100'000)->Unit(benchmark::kMicrosecond)->Iterations(2000);

/// One frame while an agent reports ten thousand things a second.
void runStreams(benchmark::State &state) {
    ManualClock clock;
    AppModel model(clock);
    model.jobs().setRun(
        std::make_shared<RunViewModel>(AITarget::claudeCode, "fix the tests", "orchard"));
    model.notch().open(NotchPage::jobs);
    HandMovedTime time;
    QQuickView view;
    showAtRest(view, model, time);

    const QString text = markdown(10'000);
    qsizetype reports = 0;
    for ([[maybe_unused]] auto _ : state) {
        // Ten thousand a second over 60 frames are about 167 for each. The counter lives outside
        // the loop, so the next frame goes on where this one ended.
        for (const qsizetype end = reports + 167; reports < end; ++reports) {
            if (reports % 1000 == 0)
                model.jobs().run()->apply(ai::Tool{"Read", "src/garden.cpp"});
            else
                model.jobs().run()->apply(ai::TextDelta{text.sliced(reports % 1000 * 5, 5)});
        }
        // The model's clock moves before the animations and the drawing, so that work due by then
        // is part of this frame.
        clock.advance(16ms);
        time.pass(16ms);
        benchmark::DoNotOptimize(view.grabWindow());
    }
}
// A fixed number, as the run keeps growing: 300 frames bring 50,100 reports, about five seconds of
// work for an agent.
BENCHMARK(runStreams)->Unit(benchmark::kMillisecond)->Iterations(300);

/// What an agent writes for a long answer, from its first line until the page shows it.
void tenThousandStreamedPieces(benchmark::State &state) {
    const QJsonObject delta{{"type", "text_delta"}, {"text", "a few words "}};
    const QJsonObject message{
        {"type", "stream_event"},
        {"event", QJsonObject{{"type", "content_block_delta"}, {"delta", delta}}}};
    const QString line = QJsonDocument(message).toJson(QJsonDocument::Compact);
    ManualClock clock;
    AppModel model(clock);
    model.notch().open(NotchPage::jobs);
    HandMovedTime time;
    QQuickView view;
    showAtRest(view, model, time);
    for ([[maybe_unused]] auto _ : state) {
        // A fresh run for each iteration, so that each begins with an empty text.
        model.jobs().setRun(std::make_shared<RunViewModel>(AITarget::claudeCode, "fix it", "shop"));
        for (int piece = 0; piece < 10'000; ++piece)
            for (const ClaudeStreamEvent &event : ClaudeStreamParser::parse(line))
                model.jobs().run()->apply(ai::TextDelta{std::get<claude::TextDelta>(event).text});
        // The pieces are applied without a frame between them, and a single one is drawn at the
        // end.
        clock.advance(100ms);
        time.pass(16ms);
        benchmark::DoNotOptimize(view.grabWindow());
    }
}
BENCHMARK(tenThousandStreamedPieces)->Unit(benchmark::kMillisecond);

/// From the tap that leads to a page until it is drawn.
void pageAppears(benchmark::State &state, const NamedState &page) {
    SystemClock clock;
    HandMovedTime time;
    for ([[maybe_unused]] auto _ : state) {
        // Declared before the view, so that the view is destroyed first and never outlives what it
        // shows. Building and destroying both stays outside the measured time.
        AppModel model(clock);
        model.notch().open(NotchPage::setup);
        QQuickView view;
        // The setup page is brought to rest first, so that its own appearance isn't counted with
        // that of the page under test.
        showAtRest(view, model, time);

        const auto start = std::chrono::steady_clock::now();
        page.setUp(model);
        time.pass(std::chrono::milliseconds(16));
        benchmark::DoNotOptimize(view.grabWindow());
        state.SetIterationTime(secondsSince(start));
    }
}

} // namespace

int main(int argc, char **argv) {
    const QTemporaryDir data;
    // The environment is set before the application and the shared settings are first used;
    // otherwise the user's own folders and screen could be taken.
    qputenv("XDG_DATA_HOME", data.path().toUtf8());
    qputenv("HOME", data.path().toUtf8());
    qputenv("QT_QPA_PLATFORM", "offscreen");
    // Has to come before the first window, after which the choice of renderer is fixed.
    QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
    const QGuiApplication application(argc, argv);
    Settings::shared().setLocaleID("en-US");
    for (const NamedState &state : namedStates()) {
        // The part before the first hyphen decides: page-x is measured, card-x is not. These
        // benchmarks are registered here because their names are known only at run time, and
        // before the library is told to run.
        if (QStringList{"page", "run", "text"}.contains(state.name.section('-', 0, 0)))
            benchmark::RegisterBenchmark(("pageAppears/" + state.name).toStdString().c_str(),
                                         pageAppears, state)
                ->UseManualTime()
                ->Iterations(5)
                ->Unit(benchmark::kMillisecond);
    }
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
