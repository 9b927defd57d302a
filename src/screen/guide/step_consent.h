#pragma once

#include "screen/guide/guide_tools.h"
#include "screen/operate/step_rules.h"

namespace vebo {

class InputGuard;

/// Sees to it that a step is taken only as its rule says: the judge or the user agrees to it.
class StepConsent {
public:
    /// `talk` is what the user has said, with the questions that it answers.
    StepConsent(GuideTools &tools, InputGuard &guard, QString talk)
        : tools_(tools)
        , guard_(guard)
        , talk_(std::move(talk)) {}

    /// The sentence with which the work ends; nothing when the step may be taken.
    Task<std::optional<QString>> refusal(Step step);
    /// It has been taken.
    void note();

    /// The user's yes or no; nothing when they don't answer.
    Task<std::optional<bool>> ask(QString question,
                                  GuideQuestion::Yes yes = GuideQuestion::Yes::any);

private:
    Task<std::optional<bool>> isWanted(Step step) const;
    /// The screen, with a ring around the place of a click
    Task<QString> pictureOf(Step step) const;

    GuideTools &tools_;
    InputGuard &guard_;
    const QString talk_;
    QString now_;      ///< the step that is allowed
    QStringList done_; ///< the steps before
    QString agreed_;   ///< by the user, with what stood around it, and not yet taken
};

} // namespace vebo
