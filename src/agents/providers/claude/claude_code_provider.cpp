#include "agents/providers/claude/claude_code_provider.h"

#include "agents/providers/claude/claude_code_run.h"
#include "agents/providers/claude/claude_sessions.h"
#include "agents/providers/coding_agent.h"

namespace vebo {

Task<Result<std::shared_ptr<AIRun>>> ClaudeCodeProvider::start(QString prompt, RunOptions options,
                                                               Events events) {
    const QString program = CO_TRY(co_await CLIRun::findProgram(AITarget::claudeCode, options.cwd));
    const auto run = std::make_shared<ClaudeCodeRun>(options, std::move(events), clock_);
    CO_TRY(run->start(program, prompt));
    co_return run;
}

template <>
CodingAgent codingAgent<AITarget::claudeCode>() {
    return CodingAgent::of<ClaudeCodeProvider, ClaudeSessions>();
}

} // namespace vebo
