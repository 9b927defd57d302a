#pragma once

#include "screen/guide/terminal_consent.h"
#include "screen/operate/action_gate.h"
#include "screen/operate/goal.h"
#include "screen/operate/typed_address.h"

namespace vebo {

/// Asks the user, while Vebo works for them, about all that they have neither wished for nor agreed
/// to.
class AgentConsent {
public:
    AgentConsent(GuideTools &tools, InputGuard &guard, const ActionGate &gate, const Goal &goal);

    /// The sentence with which the work ends; nothing when the action may happen.
    Task<std::optional<QString>> refusal(ComputerAction action);
    /// It has been carried out.
    void note(const ComputerAction &action);

    /// The user's yes or no; nothing when they don't answer.
    Task<std::optional<bool>> ask(QString question) { return steps_.ask(question); }

private:
    Task<bool> isAllowedIn(RunningApp app);
    Task<bool> isWanted(ComputerAction action, RunningApp app);
    Task<bool> mayLoseTexts(ComputerAction action, AgentRisk::Situation at);
    Task<AgentRisk::Question> inFull(AgentRisk::Question step, ComputerAction action,
                                     AgentRisk::Situation at, QString standing);
    QString nameOf(const KeyboardFocus &focus);
    Task<bool> areRecipientsWanted(QString text);
    Task<QString> writtenBy(ComputerAction action, KeyboardFocus focus, QString before);
    Task<bool> isProgramWanted(QString name);
    Task<bool> isAddressWanted(QUrl address);

    GuideTools &tools_;
    InputGuard &guard_;
    const ActionGate &gate_;
    const QString said_; ///< the user's own words for the goal
    StepConsent steps_;
    TerminalConsent terminal_;
    QHash<QString, QString> written_; ///< in each program, and not yet sent off
    QHash<QString, QString> fields_;  ///< what they were called before anything stood in them
    TypedAddress address_;
    QStringList openedHosts_;
};

} // namespace vebo
