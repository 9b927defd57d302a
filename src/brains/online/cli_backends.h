#pragma once

#include "base/text.h"
#include "brains/online/upper_backend.h"
#include "model/providers/cli_brain_spec.h"

/// The command-line programs that answer with the user's own subscription. Each is started for each
/// question.
namespace vebo {

UpperBackend claudeBackend(const QString &model, Language language);
UpperBackend codexBackend(const QString &model, const QString &effort, Language language);
UpperBackend cliBackend(const CLIBrainSpec &spec, const QString &model, Language language);

} // namespace vebo
