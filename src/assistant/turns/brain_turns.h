#pragma once

#include <deque>

#include "base/clock.h"
#include "base/task.h"
#include "brains/tool_brain.h"
#include "model/jobs/route_hints.h"

namespace vebo {

class ActionRunner;
class AgentRouter;
class Announcer;
class AppModel;
class BrainContext;
class BrainWords;
class Brains;
class History;
struct TurnState;

/// Requests that need a language model: the online brains answer, or else the one on this computer.
///
/// One turn follows the other, but only the last of several questions is answered; other work goes
/// on beside them. All that belongs to a turn ends with it, so nothing of an overtaken one is ever
/// said or done.
class BrainTurns {
public:
    BrainTurns(Clock &clock, AppModel &model, TurnState &turn, History &history,
               Announcer &announcer, Brains &brains, ActionRunner &actions, BrainContext &context,
               AgentRouter &router);

    /// No brain answers: does what the words probably ask for, if that can do no harm.
    std::function<bool(const QString &text)> doLikely = [](const QString &) { return false; };

    /// True when the request is about something that the program in front has, and is seen to.
    std::function<Task<bool>(const QString &text)> takeForScreen = [](const QString &) {
        return ready(false);
    };

    /// "No, at ten past" changes a question that is still being thought about.
    void think(QString text, RouteHints hints);
    /// Has a brain work on something else, such as a translation.
    void work(Task<> task);
    /// The briefing, which waits until the question that runs is answered.
    void brief(Task<> briefing) { briefing_.start(whenAnswered(std::move(briefing))); }
    /// Ends all of it.
    void stop();
    /// Only the newest of the questions that have no answer yet.
    void dropLast();

    bool hasSeveral() const { return turns_.size() > 1; }
    bool isAnswering() const { return answering_.isRunning(); }
    bool isAnswering(int request) const {
        return isAnswering() && !turns_.empty() && turns_.front().request == request;
    }
    bool isRunning() const { return isAnswering() || working_ > 0; }

private:
    struct Turn {
        QString text;
        RouteHints hints;
        int request; ///< by its number in the history
    };
    Task<> whileThinking(Task<> task);
    Task<> whenAnswered(Task<> task);
    Task<> answerAll();
    Task<> run(QString text, RouteHints hints);
    Task<bool> tryEasyTurn(QString text, RouteHints hints);
    Task<> onlineTurn(QString text, RouteHints hints);
    /// No online brain has answered.
    Task<> fallBack(QString text, RouteHints hints);
    Task<bool> hasLocalBrain();
    /// No brain answers: does what can be done alone, or says why there is no answer.
    void doWithout(const QString &text, const RouteHints &hints, const QString &why);
    Task<> localTurn(QString text, RouteHints hints);
    /// Does and shows what the brain has answered.
    Task<> finish(TurnResult result, BrainWords words, ToolBrain &brain, RouteHints hints);
    void sayBrokenOff(const QString &text, int request);
    void say(const QString &sentence, int request);
    void markFirstToken();

    Clock &clock_;
    AppModel &model_;
    TurnState &state_;
    History &history_;
    Announcer &announcer_;
    Brains &brains_;
    ActionRunner &actions_;
    BrainContext &context_;
    AgentRouter &router_;
    bool isOutageKnown_ =
        false;                ///< the user has heard of it, and no online brain has answered since
    bool hasAdvised_ = false; ///< how to get a brain that needs no network
    QString said_;            ///< by the user, for the newest question
    bool isActing_ = false;   ///< the first question has its answer
    int working_ = 0;         ///< how much runs beside the question
    std::deque<Turn> turns_;  ///< the first is being answered
    TaskSlot answering_;
    TaskSlot briefing_;
    TaskGroup others_;
};

} // namespace vebo
