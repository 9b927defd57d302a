#pragma once

#include "base/text.h"
#include "brains/online/upper_backend.h"

namespace vebo {

/// Asks the `codex` program, which answers with the user's subscription.
class CodexBackend : public UpperBackend {
public:
    CodexBackend(QString model, QString effort, Language language)
        : model_(std::move(model))
        , effort_(std::move(effort))
        , language_(language) {}

    Task<UpperResult> run(QString system, QList<ChatMessage> messages, int maxTokens,
                          TextHandler onText) override;

private:
    QString model_;
    QString effort_;
    Language language_;
};

} // namespace vebo
