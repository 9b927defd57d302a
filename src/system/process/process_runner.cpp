/*
 * Runs one command as a coroutine: it starts the child, hands over the input and sleeps until
 * onExit completes the status. The time limit and the stop signal just call terminate(), so the
 * result still comes through onExit, with the output received so far.
 */
#include "system/process/process_runner.h"

#include "base/worker.h"
#include "system/process/child_process.h"
#include "system/process/cli_environment.h"

namespace vebo::ProcessRunner {

static Task<> terminateAt(Completion<> stop, ChildProcess &process) {
    co_await stop;
    process.terminate();
}

Task<ProcessResult> run(QString executable, QStringList arguments, QString folder,
                        milliseconds timeout, QByteArray input, Completion<> stop) {
    // In a thread, since the first to ask waits for the login shell.
    const auto environment = co_await inThread([] { return CLIEnvironment::environment(); });
    QByteArray output, errorOutput;
    const Completion<int> exit;
    ChildProcess process;
    process.onOutput = [&output](const QByteArray &bytes) { output += bytes; };
    process.onErrorOutput = [&errorOutput](const QByteArray &bytes) { errorOutput += bytes; };
    process.onExit = [exit](int status) { exit.complete(status); };

    const auto started =
        process.start({executable, arguments, folder, environment, !input.isEmpty()});
    if (!started)
        co_return ProcessResult{-1, {}, started.error().message};
    // With empty input the child reads /dev/null, and neither call writes anything.
    process.write(input);
    process.closeInput();

    SystemClock clock;
    // This call and the stopping task refer to process, so they are declared after it and
    // destroyed before it.
    const DelayedCall limit = clock.after(timeout, [&process] { process.terminate(); });
    const TaskSlot stopping(terminateAt(stop, process));
    const int status = co_await exit;
    co_return ProcessResult{status, QString::fromUtf8(output), QString::fromUtf8(errorOutput)};
}

} // namespace vebo::ProcessRunner
