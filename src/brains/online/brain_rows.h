#pragma once

#include "brains/online/brain_status.h"
#include "model/values/brain_row.h"

/// What the user reads about the brains.
namespace vebo::BrainRows {

/// Claude, Codex and the local model, then the free providers that are set up. `localText` says
/// why the local model can't answer.
QList<BrainRow> rows(const BrainStatuses &statuses, const LocalBrainStatus &local,
                     const QString &localText, bool italian);

/// Of the command-line programs that the user is offered.
QMap<QString, CLIStatus> cliStatus(const BrainStatuses &statuses, bool italian);

/// All statuses for a developer, one a line.
QStringList healthLines(const BrainStatuses &statuses);

} // namespace vebo::BrainRows
