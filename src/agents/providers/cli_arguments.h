#pragma once

#include "agents/providers/ai_provider.h"

/// With which arguments each agent's program is started.
namespace vebo::CLIArguments {

/// The prompt goes to its standard input.
QStringList claude(const RunOptions &options);

QStringList codex(const QString &prompt, const RunOptions &options, bool ignoreUserConfig);
QStringList gemini(const QString &prompt, const RunOptions &options);

} // namespace vebo::CLIArguments
