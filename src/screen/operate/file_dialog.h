#pragma once

#include "screen/operate/computer_action.h"
#include "screen/perceive/running_apps.h"

namespace vebo {

struct Perception;

/// Dialogs in which a program lets a file be chosen, to write it or to read it.
namespace FileDialog {

/// The file that the action would have written or read, in words for the user, where it needs their
/// word: one that would be replaced, is hidden, lies outside their own folders, or would go to a
/// web page.
Task<std::optional<QString>> fileAtRisk(Perception &eyes, ComputerAction action, ScreenLook look,
                                        RunningApp app, QString said);

} // namespace FileDialog

} // namespace vebo
