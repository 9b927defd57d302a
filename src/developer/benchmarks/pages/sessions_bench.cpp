/*
 * Measures how past sessions of coding agents are listed, opened and scrolled, using generated
 * files in temporary folders. One benchmark searches a home folder with 2,000 session files; the
 * other two share LongSession, which writes one long conversation and shows it in a notch drawn
 * without a real screen. Entries arrive in the background after a session is opened, so the code
 * waits for the first of them, or for the end of loading, before it goes on.
 */
#include <benchmark/benchmark.h>

#include <QDir>
#include <QJsonArray>
#include <QJsonDocument>
#include <QQuickItem>
#include <QTemporaryDir>

#include "agents/sessions/session_store.h"
#include "assistant/tests/assistant_fixture.h"
#include "developer/benchmarks/bench_tools.h"
#include "model/jobs/session_actions.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A line as `claude` writes it, with a kilobyte about itself.
QByteArray line(const QString &type, const QJsonValue &content) {
    const QJsonObject message{
        {"role", type}, {"content", content}, {"usage", QString(900, 'u')}, {"id", "msg_1"}};
    // Compact output has no line breaks of its own, which the format needs: one object to a line.
    return QJsonDocument(QJsonObject{{"type", type}, {"cwd", "/tmp"}, {"message", message}})
               .toJson(QJsonDocument::Compact) +
           '\n';
}

/// A question, an answer, a tool with its result, and what came of it.
QByteArray fiveEntries() {
    const auto text = [](const char *text) {
        return QJsonArray{QJsonObject{{"type", "text"}, {"text", text}}};
    };
    const QJsonObject use{{"type", "tool_use"},
                          {"name", "Bash"},
                          {"input", QJsonObject{{"command", "npm test -- basket"}}}};
    const QJsonObject result{{"type", "tool_result"}, {"content", QString(2000, 'r')}};
    // Six lines make five entries, as the tool's call and its result count as one. Repeated 4,000
    // times this gives the 20,000 entries that the benchmarks below check for.
    return line("user", "Why is the total rounded twice?") +
           line("assistant", text("I look at the **tests** first, then at `total()`.")) +
           line("assistant", QJsonArray{use}) + line("user", QJsonArray{result}) +
           line("assistant", text("It rounds each price **and** the sum:\n\n```diff\n- return "
                                  "round(sum(round(p) for p in prices))\n+ return "
                                  "round(sum(prices))\n```\n\nNow it does so only at the end.")) +
           line("user", "Thank you! Now the basket.");
}

void write(const QString &path, const QByteArray &content, qint64 size = 0) {
    QDir().mkpath(QFileInfo(path).path());
    // The content is flushed before the file is stretched to the wanted size; the added part reads
    // as zeros and needn't be written out. A size of 0 keeps the file as long as its content. Any
    // failure ends the program, since figures from half a folder would mean nothing.
    QFile file(path);
    if (!file.open(QFile::WriteOnly) || file.write(content) < 0 || !file.flush() ||
        (size > 0 && !file.resize(size)))
        qFatal("can't write %s", qPrintable(path));
}

/// The newest of 2,000 files of 20 MB each.
void sessionsAreListed(benchmark::State &state) {
    const QTemporaryDir home;
    // The user's message comes only after a line of 80,000 spaces, so a reader that looks at just
    // the first few kilobytes doesn't reach it.
    const QByteArray codex =
        R"({"type":"session_meta","payload":{"id":"%1","cwd":"/tmp"}})"
        "\n" +
        QByteArray(80'000, ' ') + "\n" +
        R"({"type":"event_msg","payload":{"type":"user_message","message":"Fix it"}})" + '\n';
    for (int file = 0; file < 1000; ++file) {
        const QString number = QString::number(file);
        // The last digit picks the project, so the thousand files spread over ten folders: 123
        // goes to -p3.
        write(home.filePath(".claude/projects/-p" + number.last(1) + '/' + number + ".jsonl"),
              fiveEntries(), 20'000'000);
        // Works on a copy, so that the placeholder is still there for the next file.
        write(home.filePath(".codex/sessions/2026/rollout-" + number + ".jsonl"),
              QByteArray(codex).replace("%1", number.toUtf8()), 20'000'000);
    }
    for ([[maybe_unused]] auto _ : state)
        if (SessionStore::find(home.path()).size() != 80)
            return state.SkipWithError("not all were found");
}
BENCHMARK(sessionsAreListed)->Unit(benchmark::kMillisecond);

/// The whole assistant with its notch, and a session of 20,000 entries.
struct LongSession : AssistantTest {
    const QTemporaryDir folder;
    // Takes its path from folder, which must therefore be declared first.
    const SessionSummary session{
        .id = "long", .cwd = "/tmp", .file = folder.filePath("long.jsonl")};
    HandMovedTime time;
    QQuickView view;

    LongSession() {
        // The file is complete before the history page is opened, so writing it is never part of a
        // measured time.
        write(*session.file, fiveEntries().repeated(4000));
        model.notch().open(NotchPage::history);
        showAtRest(view, model, time);
    }
    void TestBody() override {}

    void open() {
        model.actions<SessionActions>()->openConversation(session);
        // Ends with the first entries, not the last: the rest may still be loading when the frame
        // is drawn. Callers that need all of them wait for loading to end.
        waitUntil([&] { return !model.jobs().conversation()->entries.isEmpty(); });
        draw();
    }
    void draw() {
        time.pass(16ms);
        benchmark::DoNotOptimize(view.grabWindow());
    }
    // Looked up by name at each call, because the list exists only while a conversation is shown.
    QQuickItem *entries() {
        return view.rootObject()->findChild<QQuickItem *>("conversation.entries");
    }
};

/// From the tap on a session to the frame with its end.
void longSessionOpens(benchmark::State &state) {
    LongSession vebo;
    for ([[maybe_unused]] auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        vebo.open();
        // Set before the wait below, so the main figure is the first frame; wholeMs runs from the
        // same start to the end of loading and keeps the value of the last iteration.
        state.SetIterationTime(secondsSince(start));
        waitUntil([&] { return !vebo.model.jobs().conversation()->loading; });
        state.counters["wholeMs"] = secondsSince(start) * 1000;
        if (vebo.model.jobs().conversation()->entries.size() != 20'000)
            return state.SkipWithError("not all was read");
        // Back to the list with its animation finished, so that the next round starts from the
        // same page.
        vebo.model.notch().navigate(NotchPage::history);
        vebo.time.pass(1s);
    }
}
BENCHMARK(longSessionOpens)->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);

/// One frame of scrolling up through all of it; 60 a second leave 16 ms for each.
void longSessionScrolls(benchmark::State &state) {
    LongSession vebo;
    vebo.open();
    waitUntil([&] { return !vebo.model.jobs().conversation()->loading; });
    vebo.time.pass(1s);
    // Taps the control for earlier entries, as not all of them need be in the list at first; the
    // count is checked right after, or a short list would be scrolled instead.
    QMetaObject::invokeMethod(vebo.view.rootObject()->findChild<QObject *>("conversation.earlier"),
                              "tapped");
    if (vebo.entries()->property("count") != 20'000)
        return state.SkipWithError("not all entries are shown");
    double y = vebo.entries()->property("contentY").toDouble();
    double longest = 0;
    for ([[maybe_unused]] auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        // Upwards from where the conversation was opened, 40 pixels to a frame: the 1,000 frames
        // cover 40,000 pixels.
        vebo.entries()->setProperty("contentY", y -= 40);
        vebo.draw();
        // The average hides a single slow frame, which the eye would notice, so the longest one is
        // kept as well.
        longest = std::max(longest, secondsSince(start) * 1000);
    }
    state.counters["longestMs"] = longest;
}
BENCHMARK(longSessionScrolls)->Iterations(1000)->Unit(benchmark::kMillisecond);

} // namespace
