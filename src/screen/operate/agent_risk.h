#pragma once

#include "screen/operate/computer_action.h"
#include "screen/operate/keyboard_focus.h"
#include "screen/operate/press_risk.h"

/// What waits for the user's word, because it can't be taken back or nobody has asked for it.
namespace vebo::AgentRisk {

struct Situation {
    const ScreenLook &look;
    const RunningApp &app; ///< in which it would happen
    const KeyboardFocus &focus;
    QString said;         ///< by the user, for this goal
    QString written = {}; ///< by Vebo, and not yet sent off or saved
    QString field = {};   ///< what the field is called that has the keyboard
};
struct Question {
    QString what; ///< is about to happen, in the user's language: "click “Send”"
    PressRisk::Need need = PressRisk::Need::confirm;
    QString around = {};  ///< what the place says where it would happen
    bool isFinal = false; ///< whoever is asked has to say so expressly
    bool isOnce = false;  ///< to send or to pay something twice is another thing
};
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
