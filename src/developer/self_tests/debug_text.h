#pragma once

#include "language/intent.h"
#include "model/actions/brain_action.h"

namespace vebo {

/// For the reports of self-tests: `openApp("Files")`, `timer(seconds: 600, label: nil)`.
QString debugText(const Intent &intent);
QString debugText(const BrainAction &action);
/// With commas between them.
QString debugText(const QList<BrainAction> &actions);

} // namespace vebo
