#pragma once

#include "base/task.h"
#include "screen/operate/step_rules.h"

namespace vebo {

/// What only the user can judge, in words for them; empty for most steps. A page would be left on
/// which they have begun to write, what opens in a file manager is a program, or a letter would go
/// to somebody whom they haven't named. `written` is what Vebo has written.
Task<QString> dangerOf(Step step, QString written);

} // namespace vebo
