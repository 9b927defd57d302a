#pragma once

#include "model/providers/cli_brain_spec.h"

/// The command-line programs that can answer as brains, besides Claude Code and Codex.
namespace vebo::CLIBrains {

const QList<CLIBrainSpec> &all();
QList<CLIBrainSpec> offered();

/// Absent when there is no such program.
const CLIBrainSpec *spec(const QString &id);

} // namespace vebo::CLIBrains
