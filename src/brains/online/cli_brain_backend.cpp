#include "brains/online/cli_backends.h"

#include "base/text.h"
#include "brains/online/cli_answer.h"
#include "brains/online/upper_protocol.h"
#include "system/agent_programs/private_folder.h"
#include "system/process/cli_environment.h"
#include "system/process/cli_process.h"
#include "system/process/process_runner.h"

namespace vebo {

using Kind = UpperError::Kind;

QStringList CLIBrainBackend::arguments(const QString &prompt) const {
    QStringList arguments = spec_.arguments;
    for (QString &argument : arguments) {
        if (argument == "{prompt}")
            argument = prompt;
        else if (argument == "{model}")
            argument = model_;
    }
    return arguments;
}

Task<UpperResult> CLIBrainBackend::run(QString system, QList<ChatMessage> messages, int,
                                       TextHandler onText) {
    const QString program = co_await CLIEnvironment::find(spec_.binary);
    if (program.isEmpty())
        co_return upperFailure(Kind::blocked, spec_.name + " non è installato");

    const QString prompt = UpperProtocol::prompt(system, messages, language_);
    const PrivateFolder folder;
    const ProcessResult result =
        co_await ProcessRunner::run(program, arguments(prompt), folder.path(), 150s);
    const bool hasOutput = !result.output.isEmpty();
    const CLIAnswer answer = CLIAnswer::read(hasOutput ? result.output : result.error, spec_);
    switch (answer.kind) {
    case CLIAnswer::Kind::signedOut:
        co_return upperFailure(
            Kind::blocked, spec_.name + Text{": accedi di nuovo", ": sign in again"}.in(language_));
    case CLIAnswer::Kind::limitReached:
        co_return std::unexpected(UpperError{Kind::http, spec_.name + " quota", 429, 1h});
    case CLIAnswer::Kind::answered:
        if (!hasOutput && result.status != 0)
            break; // the complaint of a program that failed is no answer
        onText(answer.text);
        co_return UpperReply{answer.text};
    case CLIAnswer::Kind::noAnswer:
        break;
    }
    const QString reason = CLIProcess::lastErrorLine(result.error);
    co_return upperFailure(Kind::failed, reason.isEmpty() ? spec_.binary + " failed" : reason);
}

} // namespace vebo
