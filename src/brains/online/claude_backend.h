#pragma once

#include "brains/online/upper_backend.h"

namespace vebo {

/// Asks the `claude` program, which answers with the user's subscription.
class ClaudeBackend : public UpperBackend {
public:
    ClaudeBackend(QString model, bool italian);

    Task<UpperResult> run(QString system, QList<ChatMessage> messages, int maxTokens,
                          TextHandler onText) override;

private:
    QString model_;
    bool italian_;
};

} // namespace vebo
