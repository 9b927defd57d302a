#include "brains/online/codex_backend.h"

#include "brains/online/upper_protocol.h"
#include "system/cli_environment.h"
#include "system/codex_exec.h"

namespace vebo {

using Kind = UpperError::Kind;

CodexBackend::CodexBackend(QString model, QString effort, bool italian)
    : model_(std::move(model))
    , effort_(std::move(effort))
    , italian_(italian) {}

Task<UpperResult> CodexBackend::run(QString system, QList<ChatMessage> messages, int,
                                    TextHandler onText) {
    const QString program = co_await CLIEnvironment::find("codex");
    if (program.isEmpty())
        co_return upperFailure(Kind::blocked, "Codex non è installato");
    const QString answer = co_await CodexExec::run(
        {.prompt = UpperProtocol::prompt(system, messages, italian_),
         .model = model_,
         .effort = effort_,
         .images = messages.isEmpty() ? QStringList() : messages.last().images});
    if (answer.isEmpty())
        co_return upperFailure(Kind::failed, "codex exec failed");
    onText(answer);
    co_return UpperReply{answer};
}

} // namespace vebo
