#include <benchmark/benchmark.h>

#include <ctime>

#include <QElapsedTimer>
#include <QTimer>

#include "agents/projects/git_snapshots.h"
#include "agents/projects/git_worktrees.h"
#include "agents/projects/worktree_policy.h"
#include "agents/providers/codex/codex_rpc.h"
#include "agents/providers/codex/codex_stream_parser.h"
#include "agents/providers/gemini/gemini_stream_parser.h"
#include "agents/tests/repository.h"
#include "system/agent_programs/claude_stream.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// Reads 10,000 lines, which are these in turn. Each of them tells one event.
void tenThousandEvents(benchmark::State &state, qsizetype (*eventsIn)(const QString &),
                       const QStringList &lines) {
    constexpr qsizetype count = 10'000;
    for ([[maybe_unused]] auto _ : state) {
        qsizetype events = 0;
        for (qsizetype line = 0; line < count; ++line)
            events += eventsIn(lines[line % lines.size()]);
        if (events != count)
            return state.SkipWithError("not every line was understood");
    }
}

const QString ids = R"("threadId":"01a2b311-d5ba-7073-8517-35a7f9ba17bb",)"
                    R"("turnId":"01a2b311-d6c4-7a23-ad5c-e3c8c2b59d67")";
const QString command = R"("command":"/usr/bin/bash -lc 'npm test -- basket'")";

BENCHMARK_CAPTURE(
    tenThousandEvents, claude,
    [](const QString &line) { return ClaudeStreamParser::parse(line).size(); },
    {R"({"type":"stream_event","event":{"type":"content_block_delta","index":0,"delta":)"
     R"({"type":"text_delta","text":"a few words "}},"parent_tool_use_id":null})",
     R"({"type":"assistant","message":{"content":[{"type":"tool_use","name":"Bash",)"
     R"("input":{"command":"npm test -- basket"}}]},"parent_tool_use_id":null})"})
    ->Unit(benchmark::kMillisecond);

BENCHMARK_CAPTURE(tenThousandEvents, codexAppServer,
                  [](const QString &line) { return CodexRPC::parse(line).events.size(); },
                  {R"({"method":"item/agentMessage/delta","params":{"delta":"a few words ",)" +
                       ids + "}}",
                   R"({"method":"item/started","params":{"item":{"type":"commandExecution",)" +
                       command + "}," + ids + "}}"})
    ->Unit(benchmark::kMillisecond);

BENCHMARK_CAPTURE(
    tenThousandEvents, codexExec,
    [](const QString &line) { return CodexStreamParser::parse(line).size(); },
    {R"({"type":"item.completed","item":{"id":"item_6","type":"agent_message","text":"Done."}})",
     R"({"type":"item.started","item":{"id":"item_5","type":"command_execution",)" + command +
         "}}"})
    ->Unit(benchmark::kMillisecond);

BENCHMARK_CAPTURE(
    tenThousandEvents, gemini,
    [](const QString &line) { return GeminiStreamParser::parse(line).size(); },
    {R"({"type":"message","role":"assistant","content":"a few words ","delta":true})",
     R"({"type":"tool_use","tool_name":"write_file","parameters":{"file_path":"src/a.txt"}})"})
    ->Unit(benchmark::kMillisecond);

/// In milliseconds.
double timeWorkedByThisThread() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

/// A frame is dropped when the main thread stands still for more than 16 ms. On a busy machine it
/// does so anyway; the longest stretch of its own work tells Vebo's share.
void worktreeOfTwentyThousandFiles(benchmark::State &state) {
    const Repository repository;
    for (int file = 0; file < 20'000; ++file)
        repository.write(QString("%1/%2.txt").arg(file / 100).arg(file), QByteArray::number(file));
    repository.git({"config", "gc.auto", "0"});
    repository.commitAll();

    for ([[maybe_unused]] auto _ : state) {
        QElapsedTimer sinceTick;
        double longest = 0, longestWork = 0, worked = timeWorkedByThisThread();
        QTimer ticks;
        ticks.setTimerType(Qt::PreciseTimer);
        ticks.callOnTimeout([&] {
            longest = std::max(longest, double(sinceTick.nsecsElapsed()) / 1e6);
            sinceTick.start();
            const double before = std::exchange(worked, timeWorkedByThisThread());
            longestWork = std::max(longestWork, worked - before);
        });
        sinceTick.start();
        ticks.start(1);

        const WorktreeInfo worktree = WorktreePolicy::info(repository.path(), 1, "bench");
        if (runTask(Git::addWorktree(worktree), 2min).status != 0 ||
            !runTask(Git::snapshot(worktree.path), 2min) ||
            !QFile::exists(worktree.path + "/199/19999.txt"))
            return state.SkipWithError("the worktree was not made");
        state.counters["longestStandstillMs"] = longest;
        state.counters["longestWorkMs"] = longestWork;
    }
}
BENCHMARK(worktreeOfTwentyThousandFiles)
    ->Iterations(1)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

} // namespace
