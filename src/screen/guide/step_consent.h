#pragma once

#include "screen/guide/guide_tools.h"
#include "screen/operate/agent_risk.h"

namespace vebo {

class InputGuard;

/// Whether a step that Vebo is about to take in another program is part of the user's wish. A model
/// that knows only their words tells; else they are asked.
class StepConsent {
public:
    /// `talk` is what they have said, with the questions that it answers.
    StepConsent(GuideTools &tools, InputGuard &guard, QString talk)
        : tools_(tools)
        , guard_(guard)
        , talk_(std::move(talk)) {}

    /// Once for each kind of deed
    Task<bool> allows(AgentRisk::Question step);
    /// The same without asking the user
    Task<bool> seemsWanted(AgentRisk::Question step);

    using Yes = GuideQuestion::Yes;
    /// The user's yes or no; nothing when they don't answer.
    Task<std::optional<bool>> ask(QString question, Yes yes = Yes::any);

    /// What was allowed since `begin` has been done.
    void begin() { now_.clear(); }
    void note() {
        if (!now_.isEmpty())
            done_ += now_;
    }

private:
    QString toldOf(const QString &step, const QString &around) const;
    Task<Brain::Opinion> opinionOf(QString step, QString around = {});
    Task<QString> effectOf(AgentRisk::Question step);

    GuideTools &tools_;
    InputGuard &guard_;
    const QString talk_;
    QStringList agreed_;
    QString now_; ///< what is allowed
    QStringList done_;
};

} // namespace vebo
