#pragma once

#include "base/task.h"
#include "screen/operate/step_rules.h"
#include "screen/operate/typed_text.h"

namespace vebo {

struct Perception;

/// Adds to a step in a terminal what it would run there: what Return sends off, or the clipboard
/// with its lines.
Task<Step> withCommand(Step step, TypedText written, Perception &eyes);

} // namespace vebo
