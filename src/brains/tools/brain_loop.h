#pragma once

#include "base/text.h"
#include "brains/tools/brain_action.h"
#include "model/deeds/deed_outcome.h"

/// What follows once the actions that a brain asked for are carried out.
namespace vebo::BrainLoop {

/// Whether something is read for the brain.
bool reads(const BrainAction &action);

/// Whether what came of it may tell of the user's own things: their events, notes … Where the one
/// that was meant isn't there, or isn't clear, those that are get named.
bool tellsPrivate(const BrainAction &action, const DeedOutcome &outcome);

/// What the brain gets to read: a text of others stands between lines that tell what it is.
QString observation(const DeedOutcome &outcome, const BrainAction &action, Language language);

/// What is said when no brain reads the outcomes, or an empty text.
QString fallbackSpeech(const QList<DeedOutcome> &outcomes);

} // namespace vebo::BrainLoop
