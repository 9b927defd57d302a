#pragma once

#include "screen/guide/step_consent.h"
#include "screen/operate/action_gate.h"
#include "screen/operate/goal.h"
#include "screen/operate/typed_text.h"

namespace vebo {

/// Finds out, while Vebo works for the user, what a step would really do, and has it agreed to.
class HandConsent {
public:
    /// `typed` is what Vebo has written for this goal.
    HandConsent(GuideTools &tools, InputGuard &guard, const ActionGate &gate, const Goal &goal,
                const TypedText &typed);

    /// The sentence with which the work ends; nothing when the action may happen.
    Task<std::optional<QString>> refusal(ComputerAction action);
    /// Whether it would still do what has been agreed to, which takes time.
    Task<bool> isForTheSame(ComputerAction action);
    /// What has been agreed to has been taken.
    void note() { steps_.note(); }
    /// What is typed next stands in another line: a program in the terminal has taken this one, or
    /// a Tab has led on.
    bool hasEndedLine() const;

    /// The user's yes or no; nothing when they don't answer.
    Task<std::optional<bool>> ask(QString question) { return steps_.ask(question); }

private:
    std::optional<RunningApp> appFor(const ComputerAction &action) const;
    Task<bool> isAllowedIn(RunningApp app);
    Task<Step> stepOf(ComputerAction action, RunningApp app);

    GuideTools &tools_;
    InputGuard &guard_;
    const ActionGate &gate_;
    const QString said_; ///< the user's own words for the goal
    StepConsent steps_;
    const TypedText &typed_;
    std::optional<QString> copied_; ///< by the user, before
    Step agreed_;
};

} // namespace vebo
