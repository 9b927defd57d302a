#pragma once

#include "base/task.h"
#include "screen/operate/step_rules.h"

namespace vebo {

/// The program that the step would run in a file manager, in words for the user: what is shown as
/// "Invoice" may be "Invoice.desktop". Nothing for any other file.
Task<std::optional<QString>> openedProgram(Step step);

} // namespace vebo
