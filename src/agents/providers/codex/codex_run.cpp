/*
 * Runs `codex exec`, feeds it the prompt and passes its parsed output on as events. start() keeps
 * the program and prompt because execute() may run twice: when the model is refused, take() ends
 * the process and exited() launches it again without the user's configuration. Token counts go
 * through charge(), whose totals outlive the run.
 */
#include "agents/providers/codex/codex_run.h"

#include "agents/providers/codex/codex_stream_parser.h"
#include "base/text.h"

namespace vebo {

QStringList CodexRun::arguments(const RunOptions &options, UserConfig config) {
    QStringList arguments{"exec"};
    if (options.resumeID)
        arguments << "resume";
    arguments << "--json" << "--skip-git-repo-check";
    if (config == UserConfig::ignored)
        arguments << "--ignore-user-config";
    if (options.fullAuto)
        arguments << "--dangerously-bypass-approvals-and-sandbox";
    else if (options.resumeID)
        arguments << "-c" << R"(sandbox_mode="workspace-write")";
    else
        arguments << "--sandbox" << "workspace-write";
    // The "--" ends the options, so that an id can't be taken for one. All flags must therefore be
    // added above.
    if (options.resumeID)
        arguments << "--" << *options.resumeID;
    else
        arguments << "-C" << options.cwd << "--";
    return arguments << "-"; // in place of the prompt
}

Result<> CodexRun::start(const QString &program, const QString &prompt) {
    program_ = program;
    prompt_ = prompt;
    return execute();
}

Result<> CodexRun::execute() {
    TRY(launch(program_, arguments(options(), config_)));
    write(prompt_);
    // Codex reads the prompt up to the end of its input, so it wouldn't begin while that stays
    // open.
    closeInput();
    return {};
}

void CodexRun::read(const QString &line) {
    for (const AIEvent &event : CodexStreamParser::parse(line))
        take(event);
}

void CodexRun::take(const AIEvent &event) {
    if (const auto *total = std::get_if<JobUsage>(&event))
        return charge(*total);
    if (const auto *started = std::get_if<ai::Started>(&event))
        threadID_ = started->sessionID;

    const auto *failed = std::get_if<ai::Failed>(&event);
    // Once the configuration is ignored, another refusal is reported as a failure, which limits
    // the run to one retry.
    if (!failed || config_ == UserConfig::ignored ||
        !CodexStreamParser::isModelRefusal(failed->message))
        return report(event);
    config_ = UserConfig::ignored;
    startsAgain_ = true;
    terminate();
    report(ai::Note{localized(
        "Il modello in config.toml non è disponibile: riprovo con quello predefinito di Codex",
        "The config.toml model isn't available — retrying with Codex's default")});
}

/// The total is that of all the thread's turns. Where the earlier ones are unknown, nothing is
/// counted.
void CodexRun::charge(const JobUsage &total) {
    const QString thread = threadID_.value_or(QString());
    // A resumed thread known at 500 that now stands at 800 is charged 300. If it is unknown, the
    // total is subtracted from itself.
    const JobUsage before = options().resumeID ? totals_.value(thread, total) : JobUsage();
    totals_.insert(thread, total);
    if (const JobUsage used = usedSince(before, total); used != JobUsage())
        report(used);
}

void CodexRun::exited(int status, const QString &errorTail) {
    // The flag is cleared as it is read, so the second exit ends the run in the usual way.
    if (!std::exchange(startsAgain_, false))
        CLIRun::exited(status, errorTail);
    else if (const Result<> started = execute(); !started)
        report(ai::Failed{started.error().message});
}

} // namespace vebo
