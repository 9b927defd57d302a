#pragma once

#include "agents/providers/ai_provider.h"
#include "base/clock.h"

namespace vebo {

/// Starts the `claude` program of the user.
class ClaudeCodeProvider : public AIProvider {
public:
    explicit ClaudeCodeProvider(Clock &clock)
        : clock_(clock) {}

    Task<Result<std::shared_ptr<AIRun>>> start(QString prompt, RunOptions options,
                                               Events events) override;

private:
    Clock &clock_;
};

} // namespace vebo
