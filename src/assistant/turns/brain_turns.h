#pragma once

#include "base/task.h"
#include "model/jobs/route_hints.h"

namespace vebo {

class ActionRunner;
class AgentRouter;
class Announcer;
class AppModel;
class BrainContext;
class Brains;
class Clock;
struct TurnState;

/// Requests that need a language model: the online brains answer, or else the one on this computer.
///
/// One turn runs at a time. All that belongs to it ends with it, so nothing of an overtaken turn is
/// ever said or done.
class BrainTurns {
public:
    BrainTurns(Clock &clock, AppModel &model, TurnState &turn, Announcer &announcer, Brains &brains,
               ActionRunner &actions, BrainContext &context, AgentRouter &router);

    /// The last turn has ended by itself.
    std::function<void()> onEnded = [] {};

    void think(const QString &text, const RouteHints &hints);
    /// Work that asks a brain by itself, such as a translation, is a turn like any other.
    void work(Task<> task);
    void stop();
    bool isRunning() const { return turn_.isRunning(); }

private:
    Task<> whileThinking(Task<> task);
    Task<> run(QString text, RouteHints hints);
    Task<bool> tryEasyTurn(QString text, RouteHints hints);
    Task<> onlineTurn(QString text, RouteHints hints);
    /// No online brain has answered.
    Task<> fallBack(QString text, RouteHints hints);
    Task<bool> hasLocalBrain();
    Task<> localTurn(QString text, RouteHints hints);
    void sayAnswer(const QString &sentence);
    void sayBrokenOff();
    void markFirstToken();

    Clock &clock_;
    AppModel &model_;
    TurnState &state_;
    Announcer &announcer_;
    Brains &brains_;
    ActionRunner &actions_;
    BrainContext &context_;
    AgentRouter &router_;
    bool hasAdvised_ = false; ///< how to get a brain that needs no network
    TaskSlot turn_;
};

} // namespace vebo
