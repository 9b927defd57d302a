#pragma once

#include "screen/operate/computer_action.h"
#include "screen/perceive/running_apps.h"

/// Actions that can't be taken back, and so wait for the user's word.
namespace vebo::AgentRisk {

/// Where the keyboard is.
enum class Focus { elsewhere, inTextField };

/// A short reason, such as "send" or "ctrl+q"; nothing for a harmless action.
std::optional<QString> reason(const ComputerAction &action, const ScreenLook &look,
                              const RunningApp &app, Focus focus);

} // namespace vebo::AgentRisk
