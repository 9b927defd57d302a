#pragma once

#include "assistant/turns/called_deeds.h"
#include "base/task.h"
#include "brains/tool_brain.h"
#include "model/jobs/route_hints.h"

namespace vebo {

struct DoneActions;
struct Services;

/// Carries out what a brain asks for, and lets it read what came of it.
class ActionRunner {
public:
    ActionRunner(Services &services, DeedRequests &deeds)
        : services_(services)
        , deeds_(deeds) {}

    /// The brain has done and said nothing of use: does what the words probably ask for.
    std::function<bool(const RouteHints &)> doLikely = [](const RouteHints &) { return false; };

    /// The rest of a brain's turn: its actions one by one, then at most two more answers to what
    /// they found out. Dropping the task starts nothing more; the action under way is finished.
    Task<> finish(TurnResult result, ToolBrain &brain, RouteHints hints);
    /// Ends what goes on after an answer of the user's.
    void stop() { goingOn_.stop(); }

private:
    /// The user speaks of what is marked, and the brain asks what that is.
    Task<bool> hasYetToRead(TurnResult result, RouteHints hints);
    /// Says it, unless it was heard, and keeps it at hand.
    void answer(const TurnResult &result, int request);
    /// What Vebo hasn't told of its deeds, the brain may tell.
    void sayOfDeeds(const TurnResult &result, const RouteHints &hints);
    void askToRead(const CalledDeeds::Round &round, bool hasAnswered, ToolBrain &brain,
                   const RouteHints &hints);
    Task<> goOn(std::function<Task<>(const RouteHints &)> work, RouteHints hints);
    Task<> goOnWithout(QList<BrainAction> unread, ToolBrain &brain, RouteHints hints);
    /// What others have written and the prompt holds.
    QString toldByOthers(const RouteHints &hints) const;
    /// Lets the brain read the outcomes. When it gives nothing, the user has been told.
    Task<std::optional<TurnResult>> followUp(ToolBrain &brain, QList<BrainAction> actions,
                                             QList<DeedOutcome> outcomes, const RouteHints &hints);
    void say(const QString &line, int request = 0);
    void show(const QString &answer);

    Services &services_;
    DeedRequests &deeds_;
    TaskSlot goingOn_;
};

} // namespace vebo
