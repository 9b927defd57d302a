#pragma once

#include "screen/operate/computer_action.h"
#include "screen/perceive/running_apps.h"

namespace vebo {

/// The program that the action would run in a file manager, in words for the user: what is shown as
/// "Invoice" may be "Invoice.desktop". Nothing for any other file.
Task<std::optional<QString>> openedProgram(ComputerAction action, ScreenLook look, RunningApp app);

} // namespace vebo
