#pragma once

#include "base/task.h"

#include <QList>

namespace vebo {

class BrainWords;
class DeedPerformer;
class ToolBrain;
struct BrainAction;
struct RouteHints;
struct Services;
struct TurnResult;

/// Carries out what a brain asks for, lets it read what came of it, and says what is left to say.
class ActionRunner {
public:
    ActionRunner(Services &services, DeedPerformer &performer)
        : services_(services)
        , performer_(performer) {}

    /// The rest of a brain's turn: its actions one by one, its answers to what they found out, the
    /// user's answers about them, and the check before the end. `words` is what it has said so far.
    /// Dropping the task starts nothing more; the action under way is finished.
    Task<> finish(TurnResult result, BrainWords words, ToolBrain &brain, RouteHints hints);
    /// Ends what goes on after an answer of the user's.
    void stop() { goingOn_.stop(); }

private:
    struct Turn;
    using SharedTurn = std::shared_ptr<Turn>; ///< questions to the user keep it

    Task<> goOn(SharedTurn turn, TurnResult result);
    /// One by one, for a yes is for what was heard. A no leaves the others.
    void ask(const SharedTurn &turn);
    Task<> goOnAfter(SharedTurn turn, bool isAgreed);
    Task<> start(Task<> work);
    /// The brain is told why `unclear` wasn't done. Where it insists, that is done as it stands.
    Task<TurnResult> askAgain(SharedTurn turn, QList<BrainAction> unclear);
    /// Lets the brain read the outcomes. When it gives nothing, the user has been told.
    Task<std::optional<TurnResult>> followUp(SharedTurn turn);
    /// Says what of the brain's words is true and new, or what else there is to say.
    Task<> end(SharedTurn turn);
    /// What of its words is heard now that nothing more is done; the judge has a say in it.
    Task<QString> weigh(SharedTurn turn);
    void show(const QString &spoken, const QString &written);
    bool hasJustSaid(const QString &line) const;
    void say(const Turn &turn, const QString &line);

    Services &services_;
    DeedPerformer &performer_;
    TaskSlot goingOn_;
};

} // namespace vebo
