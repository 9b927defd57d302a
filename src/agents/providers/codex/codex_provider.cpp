#include "agents/providers/codex/codex_app_server_run.h"
#include "agents/providers/codex/codex_run.h"
#include "agents/providers/coding_agent.h"

namespace vebo {

namespace {

/// The one run that a job sees, whichever does the work.
struct CodexRunProxy : AIRun {
    std::shared_ptr<AIRun> current;

    void cancel() override { current->cancel(); }
    void respond(const PermissionRequest &request, const PermissionReply &reply) override {
        current->respond(request, reply);
    }
    Task<> ended() override { return current->ended(); }
};

/// As an app server or, where that doesn't work, with `exec`.
Task<Result<std::shared_ptr<AIRun>>> start(Clock &clock, std::shared_ptr<CodexTotals> totals,
                                           QString prompt, RunOptions options, AIEvents events) {
    const QString program = CO_TRY(co_await CLIRun::findProgram(AITarget::codex, options.cwd));
    const auto proxy = std::make_shared<CodexRunProxy>();
    const auto server = std::make_shared<CodexAppServerRun>(options, events, clock, *totals);
    proxy->current = server;

    // The proxy owns the server's run, and so is there as long as that can call.
    server->onUnavailable = [=, &clock, owner = proxy.get()] {
        const auto exec = std::make_shared<CodexRun>(options, events, clock, *totals);
        if (const Result<> started = exec->start(program, prompt); started)
            owner->current = exec;
        else
            events(ai::Failed{started.error().message});
    };
    CO_TRY(server->start(program, prompt));
    co_return proxy;
}

} // namespace

template <>
AIProvider makeProvider<AITarget::codex>(Clock &clock) {
    return std::bind_front(start, std::ref(clock), std::make_shared<CodexTotals>());
}

} // namespace vebo
