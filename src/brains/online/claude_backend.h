#pragma once

#include "base/text.h"
#include "brains/online/upper_backend.h"

namespace vebo {

/// Asks the `claude` program, which answers with the user's subscription.
class ClaudeBackend : public UpperBackend {
public:
    ClaudeBackend(QString model, Language language)
        : model_(std::move(model))
        , language_(language) {}

    Task<UpperResult> run(QString system, QList<ChatMessage> messages, int maxTokens,
                          TextHandler onText) override;

private:
    QString model_;
    Language language_;
};

} // namespace vebo
