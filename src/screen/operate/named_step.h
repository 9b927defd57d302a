#pragma once

#include "screen/operate/computer_action.h"
#include "screen/operate/keyboard_focus.h"
#include "screen/operate/press_risk.h"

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

/// To press or change what has this name. `deed` tells what will happen, where that is more than to
/// press it. Whatever its name, it may save or send what was written before.
Question ofNamed(const QString &name, const Situation &situation, const QString &deed = {},
                 const std::optional<UIControl> &control = {});
/// What has no name by which it could be judged
Question ofOther(const QString &deed, const Situation &situation,
                 const std::optional<UIControl> &control = {});

/// What it acts on besides: all that is ticked or chosen, and what goes with a message.
QString alongWith(const QString &pressed, const Situation &situation);
/// It is set by a click, a drag or the wheel.
bool holdsValue(const std::optional<UIControl> &control);
/// Whether Vebo has written what the user hasn't said, where nothing takes it back.
bool hasAdded(const Situation &situation, const PressRisk::Place &place);
/// " in “Title”"
QString within(const QString &place);
/// ", with “my address”"
QString with(const QString &text);

} // namespace vebo::AgentRisk
