#pragma once

#include "brains/tools/brain_action.h"
#include "language/intent.h"

namespace vebo {

/// For the reports of self-tests: `openApp("Files")`, `timer(seconds: 600, label: nil)`.
QString debugText(const Intent &intent);
QString debugText(const BrainAction &action);
/// With commas between them.
QString debugText(const QList<BrainAction> &actions);

} // namespace vebo
