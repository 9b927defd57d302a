#pragma once

#include "base/text.h"
#include "brains/online/upper_backend.h"
#include "model/providers/cli_brain_spec.h"

namespace vebo {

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
