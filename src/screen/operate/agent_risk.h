#pragma once

#include "screen/operate/named_step.h"

/// What waits for the user's word, because it can't be taken back or nobody has asked for it.
namespace vebo::AgentRisk {

/// Nothing for what may be done at once.
std::optional<Question> ofAction(const ComputerAction &action, const Situation &situation);

/// There, Return sends.
bool isChat(const RunningApp &app);

/// Whether the page that is open goes, with all that stands in its fields: by going back, by
/// loading it anew or by closing it.
bool leavesPage(const ComputerAction &action, const Situation &situation);

/// Whether the first character of the text would press something that needs the user's word.
bool presses(const QString &text, const KeyboardFocus &focus);

/// Those of a browser can do in a page all that the user can.
bool opensDeveloperTools(const ComputerAction &action);

} // namespace vebo::AgentRisk
