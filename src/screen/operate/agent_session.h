#pragma once

#include "screen/operate/agent_doubts.h"
#include "screen/operate/agent_host.h"
#include "screen/operate/agent_progress.h"
#include "screen/operate/agent_trace.h"
#include "screen/operate/executor.h"
#include "screen/operate/goal.h"
#include "screen/operate/input_guard.h"
#include "screen/operate/terminal_command.h"
#include "screen/operate/typed_address.h"
#include "screen/perceive/perceiver.h"
#include "screen/perceive/screen_stream.h"

namespace vebo {

class BuddyController;

/// Works the computer until a goal is reached: looks, asks a model for the next actions, takes them
/// past the guards, carries them out, and looks again.
class AgentSession {
public:
    AgentSession(Clock &clock, Perception &eyes, BuddyController &buddy, AgentHost &host, Goal goal,
                 QString traceFolder);

    /// Ends with one sentence through the host; dropped, it ends without a word.
    Task<> run();

private:
    /// How the run goes on.
    enum class Next { action, step, end };

    Task<Next> step(int number);
    Task<Result<QList<ComputerAction>>> think(int number, LiveObservation seen);
    Task<Next> carryOut(QList<ComputerAction> actions);
    Task<Next> conclude(ComputerAction action);
    Task<Next> passGuards(ComputerAction action);
    Task<Next> perform(ComputerAction action);
    Next lookAgain(const ComputerAction &action, const QString &reason);
    void leaveUndone(const QList<ComputerAction> &actions);
    Task<Next> checkTakeover();
    /// Whether the user lets it happen; true when nothing has to be asked.
    Task<bool> isWanted(ComputerAction action, RunningApp app);
    Task<bool> isCommandWanted(ComputerAction action, KeyboardFocus focus);
    Task<bool> isKeyWanted(ComputerAction action, KeyboardFocus focus);
    Task<bool> isProgramWanted(QString name);
    Task<bool> isAddressWanted(QUrl address);
    /// Once for each kind of deed
    Task<bool> agrees(QString deed, AgentHost::Consent consent);
    Task<std::optional<bool>> ask(QString question, AgentHost::Consent consent = {});
    /// What the user has said, and what they have agreed to since.
    QString wishes() const { return goal_.said + '\n' + agreed_.join('\n'); }

    /// Ends the run when things have gone wrong too often.
    Next trouble(DriverLadder::Event event, const QString &note = {});
    Next finish(const QString &sentence);

    Clock &clock_;
    Perception &eyes_;
    BuddyController &buddy_;
    AgentHost &host_;
    Goal goal_;
    AgentTrace trace_;
    ScreenStream stream_;
    InputGuard guard_;
    ActionGate gate_;
    Executor executor_;
    DriverLadder ladder_;
    AgentProgress progress_;
    AgentDoubts doubts_;
    TerminalCommand command_;
    TypedAddress address_;
    QStringList openedHosts_, agreed_;
    StepOutcome lastOutcome_;
    int outdatedInARow_ = 0;
};

} // namespace vebo
