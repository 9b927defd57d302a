#pragma once

#include "base/task.h"
#include "screen/operate/step_rules.h"

namespace vebo {

struct Perception;

/// What only the user can judge, in words for them; empty for most steps. A text would be lost that
/// neither they nor Vebo has written for this goal; a file would be replaced, or go to a web page,
/// or is a program; a letter would go to somebody whom they haven't named. `written` is what Vebo
/// has written.
Task<QString> dangerOf(Perception &eyes, Step step, QString written);

} // namespace vebo
