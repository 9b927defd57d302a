#pragma once

#include "agents/providers/ai_provider.h"

/// With which arguments each agent's program is started. The prompt is never among them, where
/// other users of the computer could read it: it goes to the program's standard input.
namespace vebo::CLIArguments {

QStringList claude(const RunOptions &options);

enum class UserConfig { read, ignored };
QStringList codex(const RunOptions &options, UserConfig config);

QStringList gemini(const RunOptions &options);

} // namespace vebo::CLIArguments
