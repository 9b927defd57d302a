#pragma once

#include "base/task.h"
#include "screen/operate/step_rules.h"

namespace vebo {

struct Perception;

/// Dialogs in which a program lets a file be chosen, to write it or to read it.
namespace FileDialog {

/// The file that the step would have written or read, in words for the user, where it needs their
/// word: one that would be replaced, is hidden, lies outside their own folders, or would go to a
/// web page.
Task<std::optional<QString>> fileAtRisk(Perception &eyes, Step step);

} // namespace FileDialog

} // namespace vebo
