#include "brains/online/upper_backend.h"

#include "brains/online/cli_answer.h"
#include "brains/online/upper_protocol.h"
#include "model/providers/cli_brain_spec.h"
#include "system/agent_programs/private_folder.h"
#include "system/process/cli_environment.h"
#include "system/process/cli_process.h"
#include "system/process/process_runner.h"

namespace vebo {

using Kind = UpperError::Kind;

static QStringList argumentsFor(const CLIBrainSpec &spec, const QString &model,
                                const QString &prompt) {
    QStringList arguments = spec.arguments;
    for (QString &argument : arguments) {
        if (argument == "{prompt}")
            argument = prompt;
        else if (argument == "{model}")
            argument = model;
    }
    return arguments;
}

static Task<UpperResult> ask(CLIBrainSpec spec, QString model, Language language, QString system,
                             QList<ChatMessage> messages, int, TextHandler onText) {
    const QString program = co_await CLIEnvironment::find(spec.binary);
    if (program.isEmpty())
        co_return upperFailure(Kind::blocked, spec.name + " non è installato");

    const QString prompt = UpperProtocol::prompt(system, messages, language);
    const PrivateFolder folder;
    const ProcessResult result = co_await ProcessRunner::run(
        program, argumentsFor(spec, model, prompt), folder.path(), 150s);
    const bool hasOutput = !result.output.isEmpty();
    const CLIAnswer answer = CLIAnswer::read(hasOutput ? result.output : result.error, spec);
    switch (answer.kind) {
    case CLIAnswer::Kind::signedOut:
        co_return upperFailure(
            Kind::blocked, spec.name + Text{": accedi di nuovo", ": sign in again"}.in(language));
    case CLIAnswer::Kind::limitReached:
        co_return std::unexpected(UpperError{Kind::http, spec.name + " quota", 429, 1h});
    case CLIAnswer::Kind::answered:
        if (!hasOutput && result.status != 0)
            break; // the complaint of a program that failed is no answer
        onText(answer.text);
        co_return UpperReply{answer.text};
    case CLIAnswer::Kind::noAnswer:
        break;
    }
    const QString reason = CLIProcess::lastErrorLine(result.error);
    co_return upperFailure(Kind::failed, reason.isEmpty() ? spec.binary + " failed" : reason);
}

UpperBackend cliBackend(const CLIBrainSpec &spec, const QString &model, Language language) {
    return std::bind_front(ask, spec, model, language);
}

} // namespace vebo
