#pragma once

#include "agents/providers/ai_provider.h"
#include "agents/providers/codex/codex_totals.h"
#include "base/clock.h"

namespace vebo {

/// Starts the `codex` program of the user: as an app server or, where that doesn't work, with
/// `exec`. It must outlive its runs.
class CodexProvider : public AIProvider {
public:
    explicit CodexProvider(Clock &clock)
        : clock_(clock) {}

    Task<Result<std::shared_ptr<AIRun>>> start(QString prompt, RunOptions options,
                                               Events events) override;

private:
    Clock &clock_;
    CodexTotals totals_;
};

} // namespace vebo
