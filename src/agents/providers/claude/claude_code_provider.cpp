#include "agents/providers/claude/claude_code_provider.h"

#include <QFileInfo>

#include "agents/providers/claude/claude_code_run.h"
#include "base/text.h"
#include "system/process/cli_environment.h"

namespace vebo {

Task<Result<std::shared_ptr<AIRun>>> ClaudeCodeProvider::start(QString prompt, RunOptions options,
                                                               Events events) {
    const QString program = co_await CLIEnvironment::find("claude");
    if (program.isEmpty())
        co_return std::unexpected(cliNotFound("Claude Code"));
    if (!QFileInfo(options.cwd).isDir())
        co_return failure(Error::Code::notFound,
                          localized("La cartella non c'è: ", "The folder is gone: ") + options.cwd);
    const auto run = std::make_shared<ClaudeCodeRun>(program, options, std::move(events), clock_);
    CO_TRY(run->start(prompt));
    co_return run;
}

} // namespace vebo
