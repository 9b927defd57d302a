#pragma once

#include "assistant/turns/called_deeds.h"
#include "base/task.h"

namespace vebo {

/// Carries out what a brain asks for, and lets it read what came of it.
class ActionRunner {
public:
    ActionRunner(Services &services, DeedPerformer &performer)
        : services_(services)
        , performer_(performer) {}

    /// The rest of a brain's turn: its actions one by one, its answers to what they found out, and
    /// the check before the end. Dropping the task starts nothing more; the action under way is
    /// finished.
    Task<> finish(TurnResult result, ToolBrain &brain, RouteHints hints);
    /// Ends what goes on after an answer of the user's.
    void stop() { goingOn_.stop(); }

private:
    /// Says it, unless it was heard, and keeps it at hand.
    void answer(const TurnResult &result, int request);
    /// One by one, for a yes is for what was heard. After a no to reading the brain answers without
    /// that. `unheard`: what the brain has said with them.
    void ask(QList<CalledDeeds::Question> questions, const QString &unheard, ToolBrain &brain,
             const RouteHints &hints);
    Task<> goOn(Task<> work);
    Task<> perform(BrainAction agreed, QList<CalledDeeds::Question> others, QString unheard,
                   ToolBrain &brain, RouteHints hints);
    Task<> goOnWithout(ToolBrain &brain, RouteHints hints);
    /// The brain is told why `unclear` wasn't done. Where it insists, that is done as it stands.
    Task<TurnResult> askAgain(TurnResult answer, QList<BrainAction> unclear, ToolBrain &brain,
                              int request);
    /// Lets the brain read the outcomes. When it gives nothing, the user has been told.
    Task<std::optional<TurnResult>> followUp(DoneActions done, ToolBrain &brain, RouteHints hints);
    bool hasJustSaid(const QString &answer) const;
    void say(const QString &line, int request);

    Services &services_;
    DeedPerformer &performer_;
    TaskSlot goingOn_;
};

} // namespace vebo
