#pragma once

#include "model/jobs/ai_event.h"

/// Reads what `codex exec --json` writes.
namespace vebo::CodexStreamParser {

/// What a line says, often nothing. Its JobUsage is the whole thread's, with all earlier turns.
QList<AIEvent> parse(const QString &line);

/// The command that the user would recognise: `ls -la` of `/usr/bin/bash -lc 'ls -la'`.
QString unwrapShell(const QString &command);

/// The user's configuration names a model that the account may not use.
bool isModelRefusal(const QString &error);

} // namespace vebo::CodexStreamParser
