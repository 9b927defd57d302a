#pragma once

#include "base/task.h"
#include "screen/operate/step_rules.h"

namespace vebo {

struct Perception;

namespace TextAtRisk {

/// Which text would be lost by the step, in words for the user: one that stands there and that
/// neither they nor Vebo has written for this goal. `written` is what Vebo has.
Task<std::optional<QString>> lostBy(Perception &eyes, Step step, QString written);

} // namespace TextAtRisk
} // namespace vebo
