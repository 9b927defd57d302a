#pragma once

#include "base/task.h"
#include "screen/operate/step_rules.h"

namespace vebo {

struct Perception;

/// The step with what stands around it now, also out of sight: an earlier one of the same reply may
/// have changed what the model has seen.
Task<Step> withSurroundings(Step step, Perception &eyes);

} // namespace vebo
