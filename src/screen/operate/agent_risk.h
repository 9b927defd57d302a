#pragma once

#include "screen/operate/computer_action.h"
#include "screen/operate/keyboard_focus.h"

/// Actions that can't be taken back, and so wait for the user's word.
namespace vebo::AgentRisk {

/// What is about to happen, in the user's language: "click “Send”". Nothing for a harmless action.
std::optional<QString> ofAction(const ComputerAction &action, const ScreenLook &look,
                                const RunningApp &app, const KeyboardFocus &focus);

/// Whether the first character of the text would press something that can't be taken back.
bool presses(const QString &text, const KeyboardFocus &focus);

/// Whether the user has to be asked before the address is opened: nobody has named its site, or it
/// carries away more than the user has said.
bool isForeign(const QUrl &address, const QString &said);

} // namespace vebo::AgentRisk
