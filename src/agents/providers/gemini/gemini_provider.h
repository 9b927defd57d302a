#pragma once

#include "agents/providers/ai_provider.h"
#include "base/clock.h"

namespace vebo {

/// Starts the `gemini` program of the user. It never asks for a permission: what it may do is
/// settled when it starts.
class GeminiProvider : public AIProvider {
public:
    explicit GeminiProvider(Clock &clock)
        : clock_(clock) {}

    static QStringList arguments(const RunOptions &options);

    Task<Result<std::shared_ptr<AIRun>>> start(QString prompt, RunOptions options,
                                               Events events) override;

private:
    Clock &clock_;
};

} // namespace vebo
