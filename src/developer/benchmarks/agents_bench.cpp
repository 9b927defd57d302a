/*
 * Measures how long the main thread is kept from its event loop while a worktree of a large
 * repository is made and a snapshot of it taken. A timer that should tick every millisecond runs
 * beside the work; the longest gap between two ticks is the standstill, and the processor time
 * within a gap is the thread's own part in it.
 */
#include <benchmark/benchmark.h>

#include <ctime>

#include <QElapsedTimer>
#include <QTimer>

#include "agents/projects/git_snapshots.h"
#include "agents/projects/git_worktrees.h"
#include "agents/projects/worktree_policy.h"
#include "agents/tests/repository.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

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
    // Keeps git from tidying up by itself, which would disturb the measurement.
    repository.git({"config", "gc.auto", "0"});
    repository.commitAll();

    for ([[maybe_unused]] auto _ : state) {
        QElapsedTimer sinceTick;
        double longest = 0, longestWork = 0, worked = timeWorkedByThisThread();
        QTimer ticks;
        ticks.setTimerType(Qt::PreciseTimer);
        ticks.callOnTimeout([&] {
            // Ticks at 1, 2 and 22 ms give a standstill of 20 ms. If the thread had the processor
            // for 3 ms of that gap, longestWork gets 3.
            longest = std::max(longest, double(sinceTick.nsecsElapsed()) / 1e6);
            sinceTick.start();
            const double before = std::exchange(worked, timeWorkedByThisThread());
            longestWork = std::max(longestWork, worked - before);
        });
        sinceTick.start();
        ticks.start(1);

        const WorktreeInfo worktree = WorktreePolicy::info(repository.path(), 1, "bench");
        // The file with the highest number, 19999, lies in folder 19999 / 100 = 199; its presence
        // shows that the checkout got that far.
        if (runTask(Git::addWorktree(worktree), 2min).status != 0 ||
            !runTask(Git::snapshot(worktree.path), 2min) ||
            !QFile::exists(worktree.path + "/199/19999.txt"))
            return state.SkipWithError("the worktree was not made");
        state.counters["longestStandstillMs"] = longest;
        state.counters["longestWorkMs"] = longestWork;
    }
}
// Once is enough, and a second round would ask for the same worktree again.
BENCHMARK(worktreeOfTwentyThousandFiles)
    ->Iterations(1)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

} // namespace
