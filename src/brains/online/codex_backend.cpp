#include "brains/online/upper_backend.h"

#include "brains/online/upper_protocol.h"
#include "system/agent_programs/codex_exec.h"
#include "system/process/cli_environment.h"

namespace vebo {

using Kind = UpperError::Kind;

static Task<UpperResult> ask(QString model, QString effort, Language language, QString system,
                             QList<ChatMessage> messages, int, TextHandler onText) {
    const QString program = co_await CLIEnvironment::find("codex");
    if (program.isEmpty())
        co_return upperFailure(Kind::blocked, "Codex non è installato");
    const QString answer = co_await CodexExec::run(
        {.prompt = UpperProtocol::prompt(system, messages, language),
         .model = model,
         .effort = effort,
         .images = messages.isEmpty() ? QStringList() : messages.last().images});
    if (answer.isEmpty())
        co_return upperFailure(Kind::failed, "codex exec failed");
    onText(answer);
    co_return UpperReply{answer};
}

UpperBackend codexBackend(const QString &model, const QString &effort, Language language) {
    return std::bind_front(ask, model, effort, language);
}

} // namespace vebo
