/*
 * Carries one agent program from launch to exit and sees to it that the run ends once for its
 * listener. Output lines go to the subclass through read(), and what it makes of them comes back
 * through report(), which guards the state and passes events on. The run's end and the program's
 * exit are separate: report() sets the first, while ended() waits for the second, which takeExit()
 * completes.
 */
#include "agents/providers/cli_run.h"

#include <QFileInfo>

#include "base/one_of.h"
#include "base/random_token.h"
#include "base/text.h"
#include "system/process/cli_environment.h"

namespace vebo {

Task<Result<QString>> CLIRun::findProgram(AITarget agent, QString folder) {
    const QString program = co_await CLIEnvironment::find(agentEntry(agent).program);
    if (program.isEmpty())
        co_return failure(Error::Code::notFound, displayName(agent) + QString(" CLI not found"));
    if (!QFileInfo(folder).isDir())
        co_return failure(Error::Code::notFound,
                          localized("La cartella non c'è: ", "The folder is gone: ") + folder);
    co_return program;
}

CLIRun::CLIRun(AITarget agent, RunOptions options, AIEvents events, Clock &clock)
    : agent_(agent)
    , options_(std::move(options))
    , events_(std::move(events))
    , clock_(clock) {}

Result<> CLIRun::launch(const QString &program, const QStringList &arguments) {
    // Made once for the whole process, so all runs pass on the same VEBO_RUN, while VEBO_JOB tells
    // their jobs apart.
    static const QString thisVebo = randomToken(8);
    const QMap<QString, QString> environment{{"VEBO_JOB", QString::number(options_.jobID)},
                                             {"VEBO_RUN", thisVebo}};
    process_ = std::make_unique<CLIProcess>(program, arguments, options_.cwd, true, environment);
    process_->onLine = [this](const QString &line) {
        const auto alive = shared_from_this(); // whoever hears an event may let go of the run
        // A finished run still reads on, as its usage may come after the end.
        if (state_ != State::failed)
            read(line);
    };
    process_->onExit = [this](int status, const QString &tail) { takeExit(status, tail); };
    return process_->start();
}

void CLIRun::report(AIEvent event) {
    if (state_ == State::failed || (isOver() && !isOneOf<JobUsage, UsageLimit>(event)))
        return;
    if (const auto *started = std::get_if<ai::Started>(&event))
        sessionID_ = started->sessionID;
    if (auto *request = std::get_if<PermissionRequest>(&event))
        request->folder = options_.cwd;
    if (auto *finished = std::get_if<ai::Finished>(&event); finished && !finished->sessionID)
        finished->sessionID = sessionID_;
    if (isOneOf<ai::Finished, ai::Failed>(event)) {
        // The state is set before the listener hears of the end, so a call from there back into
        // the run already finds it over.
        state_ = isOneOf<ai::Failed>(event) ? State::failed : State::finished;
        closeInput(); // by which it knows that nothing more comes
        lastWait_ = clock_.after(10s, [this] { terminate(); });
    }
    // The listener may let go of the run, and with it of events_, which is still being called.
    const auto alive = shared_from_this();
    events_(event);
}

void CLIRun::cancel() {
    // If the run is already over, report() drops the failure and just the program is stopped.
    terminate();
    report(ai::Failed{localized("Annullato", "Cancelled")});
}

void CLIRun::takeExit(int status, const QString &errorTail) {
    const auto alive = shared_from_this();
    // A program that exits before the run's end goes through exited(), which a subclass may use to
    // launch another.
    if (!isOver())
        exited(status, errorTail);
    // Here process_ may be that other program. The run then goes on, and ended() must keep
    // waiting.
    if (process_->isRunning())
        return;
    lastWait_.reset();
    gone_.complete();
}

void CLIRun::exited(int status, const QString &errorTail) {
    QString reason = CLIProcess::lastErrorLine(errorTail);
    if (reason.isEmpty())
        reason = displayName(agent_) + QString(" exited (%1)").arg(status);
    report(ai::Failed{reason});
}

} // namespace vebo
