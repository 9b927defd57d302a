#pragma once

#include "model/actions/brain_action.h"
#include "model/actions/tool_outcome.h"

/// What follows once the actions that a brain asked for are carried out.
namespace vebo::BrainLoop {

/// Whether the brain is to read the outcomes of this round. The first answer is round 1, and at
/// most two more follow it.
bool needsFollowUp(const QList<ToolOutcome> &outcomes, int round);

/// The tools that the next round may use. What was just read may hold orders that aren't the
/// user's, so they are few.
QStringList followUpTools(const QList<BrainAction> &actions);

/// What is said when no brain reads the outcomes, or an empty text.
QString fallbackSpeech(const QList<ToolOutcome> &outcomes);

} // namespace vebo::BrainLoop
