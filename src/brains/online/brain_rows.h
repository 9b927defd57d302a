#pragma once

#include "base/text.h"
#include "brains/online/brain_status.h"
#include "model/providers/brain_row.h"

namespace vebo {
class AppModel;
class TokenLedger;
} // namespace vebo

/// What the user reads about the brains.
namespace vebo::BrainRows {

/// Puts all of it into the model, which knows the local one's state: whenever that or a status
/// changes.
void show(AppModel &model, const BrainStatuses &statuses, const TokenLedger &ledger, QDate today,
          Language language);

/// Claude, Codex and the local model, then the free providers that are set up. `localText` says
/// why the local model can't answer.
QList<BrainRow> rows(const BrainStatuses &statuses, const LocalBrainStatus &local,
                     const QString &localText, Language language);

/// The states of the command-line programs that the user is offered.
QMap<QString, CLIStatus> cliStatus(const BrainStatuses &statuses, Language language);

/// All statuses for a developer, one a line.
QStringList healthLines(const BrainStatuses &statuses);

} // namespace vebo::BrainRows
