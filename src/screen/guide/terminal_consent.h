#pragma once

#include "screen/guide/step_consent.h"
#include "screen/operate/keyboard_focus.h"
#include "screen/operate/terminal_command.h"

namespace vebo {

/// What Vebo writes in a terminal may be a command, or an answer to what runs there.
class TerminalConsent {
public:
    /// `said` are the user's own words for the goal.
    TerminalConsent(GuideTools &tools, StepConsent &steps, QString said)
        : tools_(tools)
        , steps_(steps)
        , said_(std::move(said)) {}

    Task<bool> isWanted(ComputerAction action, KeyboardFocus focus);
    /// It has been carried out.
    void note(const ComputerAction &action) { command_.note(action); }

private:
    Task<bool> isKeyWanted(ComputerAction action, KeyboardFocus focus);
    PressRisk::Need needOf(const QString &answer) const;

    GuideTools &tools_;
    StepConsent &steps_;
    const QString said_;
    TerminalCommand command_;
};

} // namespace vebo
