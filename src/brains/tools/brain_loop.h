#pragma once

#include "base/text.h"
#include "brains/tools/brain_action.h"
#include "model/deeds/deed_outcome.h"

/// What follows once the actions that a brain asked for are carried out.
namespace vebo::BrainLoop {

/// Whether the brain is to read the outcomes of this round. The first answer is round 1, and at
/// most two more follow it.
bool needsFollowUp(const QList<DeedOutcome> &outcomes, int round);

/// What this request's deeds have read for the brain.
Reads mostForeign(const QList<BrainAction> &actions);

/// The tools that the next round may use. A text of others may hold orders that aren't the user's,
/// so after one they are few. `writes`: the user has asked for a text.
QStringList followUpTools(const QList<BrainAction> &actions, bool writes);

/// What the brain gets to read: a text of others stands between lines that tell what it is.
QString observation(const DeedOutcome &outcome, const BrainAction &action, Language language);

/// What is said when no brain reads the outcomes, or an empty text.
QString fallbackSpeech(const QList<DeedOutcome> &outcomes);

} // namespace vebo::BrainLoop
