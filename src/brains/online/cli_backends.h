#pragma once

#include "base/text.h"
#include "brains/online/upper_backend.h"
#include "model/providers/cli_brain_spec.h"

/// The command-line programs that answer with the user's own subscription.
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

/// Asks a command-line program, which is started for each question.
class CLIBrainBackend : public UpperBackend {
public:
    CLIBrainBackend(CLIBrainSpec spec, QString model, Language language)
        : spec_(std::move(spec))
        , model_(std::move(model))
        , language_(language) {}

    Task<UpperResult> run(QString system, QList<ChatMessage> messages, int maxTokens,
                          TextHandler onText) override;

private:
    QStringList arguments(const QString &prompt) const;

    CLIBrainSpec spec_;
    QString model_;
    Language language_;
};

} // namespace vebo
