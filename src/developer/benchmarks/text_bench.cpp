#include <benchmark/benchmark.h>
#include <QGuiApplication>
#include <QTemporaryFile>

#include "model/tests/fake_skill_io.h"
#include "platform/text_recognizer.h"
#include "screen/tests/real_screen.h"
#include "skills/desktop/app_catalog.h"
#include "skills/text/front_text.h"
#include "skills/text/result_text.h"
#include "skills/text/text_tasks.h"
#include "skills/text/typing_place.h"

using namespace vebo;

namespace {

/// Gives up as soon as it is asked.
struct NotingBrain : Brain {
    QString request;

    Task<Result<BrainAnswer>> ask(BrainQuestion question) override {
        request = question.request;
        co_return failure(Error::Code::cancelled, {});
    }
};

enum class Reader { asleep, running };

/// From the request until the model is asked, with a letter that is all marked in a real editor.
void textReachesTheModel(benchmark::State &state, Task<> (*work)(TextTasks &), Reader reader) {
    QTemporaryFile letter;
    letter.open();
    for (int line = 10; line < 22; ++line)
        letter.write(QString("The report of week %1 is ready, and the garden needs water.\n")
                         .arg(line)
                         .toUtf8());
    letter.flush();
    RealScreen screen;
    if (QGuiApplication::platformName() != "xcb" ||
        !screen.start("mousepad", {letter.fileName()}, "Search") ||
        !screen.desktop.keyboard->press(Qt::CTRL | Qt::Key_A))
        return state.SkipWithError("this needs the private desktop");

    FakeSkillIO io{screen.clock};
    const AppCatalog catalog{screen.clock, *screen.desktop.applications};
    FrontText front{io.model(), screen.desktop};
    front.readPixels = std::bind_front(&Perception::read, &screen.eyes);
    TextWriter writer{screen.clock, screen.desktop, catalog, front};
    TypingPlace place{screen.clock, screen.desktop, catalog, front, writer};
    ResultText result{io, screen.clock, screen.desktop, front, writer, place};
    NotingBrain brain;
    TextTasks tasks{io, front, brain, result};
    if (!waitUntil([&] { return runTask(front.selection()).has_value(); }))
        return state.SkipWithError("nothing is marked");
    QImage blank(10, 10, QImage::Format_RGB32);
    blank.fill(Qt::white);
    if (reader == Reader::running &&
        !runTask(screen.desktop.textRecognizer->read(blank, blank.rect())))
        return state.SkipWithError("no reader of pictures");
    for ([[maybe_unused]] auto _ : state)
        runTask(work(tasks));
    if (!brain.request.contains("week 21"))
        state.SkipWithError("the text was not read");
}

Task<> selection(TextTasks &tasks) {
    return tasks.selectionTask({});
}
Task<> window(TextTasks &tasks) {
    return tasks.summarizeFront();
}
/// The words of a picture that was read before are remembered.
void onceEach(benchmark::internal::Benchmark *timing) {
    timing->Iterations(1)->Repetitions(3)->UseRealTime()->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(textReachesTheModel, selection, selection, Reader::asleep)->Apply(onceEach);
BENCHMARK_CAPTURE(textReachesTheModel, window, window, Reader::running)->Apply(onceEach);
BENCHMARK_CAPTURE(textReachesTheModel, firstWindow, window, Reader::asleep)->Apply(onceEach);

} // namespace
