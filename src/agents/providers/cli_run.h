#pragma once

#include "agents/providers/ai_provider.h"
#include "base/clock.h"
#include "language/ai_target.h"
#include "system/process/cli_process.h"

namespace vebo {

/// What the runs of all command-line agents share: the program's life, cancelling, and one single
/// end. A subclass speaks the protocol. Make it with `std::make_shared`.
class CLIRun : public AIRun, public std::enable_shared_from_this<CLIRun> {
public:
    /// The path of an agent's program, or why it can't work in this folder.
    static Task<Result<QString>> findProgram(AITarget agent, QString folder);

    void cancel() override;
    Task<> ended() override { co_await gone_; }

protected:
    CLIRun(AITarget agent, RunOptions options, AIEvents events, Clock &clock);

    const RunOptions &options() const { return options_; }
    Clock &clock() { return clock_; }

    /// Starts the program in the job's folder, with its input open. It may be called again from
    /// `exited`, to go on with another program.
    Result<> launch(const QString &program, const QStringList &arguments);
    void write(const QString &line) { process_->write(line); }
    void closeInput() { process_->closeStdin(); }
    void terminate() { process_->terminate(); }

    /// Tells an event. The first ai::Finished or ai::Failed ends the run: the program's input is
    /// closed, and it gets 10 seconds to exit. After that only what a finished run has used is
    /// told. A finished run tells the session with which it has started.
    void report(AIEvent event);
    bool isOver() const { return state_ != State::working; }

    /// Takes a line of the program's output. None comes after a failure or a cancel.
    virtual void read(const QString &line) = 0;
    /// The program has exited before the run's end. Unless overridden, the run fails with the
    /// program's last complaint.
    virtual void exited(int status, const QString &errorTail);

private:
    enum class State { working, finished, failed };

    void takeExit(int status, const QString &errorTail);

    AITarget agent_;
    RunOptions options_;
    AIEvents events_;
    Clock &clock_;
    State state_ = State::working;
    std::optional<QString> sessionID_;
    std::unique_ptr<CLIProcess> process_;
    Completion<> gone_;
    DelayedCall lastWait_;
};

} // namespace vebo
