#include "system/process/process_runner.h"

#include <csignal>

#include "testing/run_task.h"

using namespace vebo;

namespace {
ProcessResult run(const QString &script, milliseconds timeout = 20s) {
    return runTask(ProcessRunner::run("/bin/sh", {"-c", script}, "/", timeout));
}
} // namespace

TEST(ProcessRunner, GivesStatusAndBothOutputs) {
    EXPECT_EQ(run("echo è; echo oh >&2; exit 3"), (ProcessResult{3, "è\n", "oh\n"}));
    EXPECT_EQ(run("cat; echo end"), (ProcessResult{0, "end\n", ""}));

    const ProcessResult many = run("head -c 1000000 /dev/zero | tee /dev/stderr; exit 1");
    EXPECT_EQ(many.status, 1);
    EXPECT_EQ(many.output.size(), 1'000'000);
    EXPECT_EQ(many.error.size(), 1'000'000);
}

TEST(ProcessRunner, SaysWhyAProgramDidNotStart) {
    const ProcessResult result = runTask(ProcessRunner::run("/no/such/program", {}, {}, 1s));
    EXPECT_EQ(result.status, -1);
    EXPECT_FALSE(result.error.isEmpty());
}

TEST(ProcessRunner, EndsAProgramAtItsTimeLimit) {
    EXPECT_EQ(run("echo a; sleep 60; exit", 2s), (ProcessResult{SIGTERM, "a\n", ""}));
    EXPECT_EQ(run("trap '' TERM; echo a; sleep 60; exit", 2s), (ProcessResult{SIGKILL, "a\n", ""}));
}

TEST(ProcessRunner, DoesNotWaitForAGrandchildThatKeepsTheOutputs) {
    const ProcessResult result = run("sleep 60 & echo $!; exit 4");
    EXPECT_EQ(result.status, 4);
    const int grandchild = result.output.toInt();
    EXPECT_EQ(kill(grandchild, SIGKILL), 0) << "what a command leaves behind goes on";
}
