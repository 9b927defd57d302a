#pragma once

#include "base/completion.h"
#include "base/task.h"
#include "brains/tool_brain.h"
#include "language/intent.h"
#include "model/actions/brain_action.h"
#include "model/actions/tool_outcome.h"
#include "model/jobs/route_hints.h"

namespace vebo {

class AgentRouter;
struct Services;

/// Carries out what a brain asks for, and lets it read what came of it.
class ActionRunner {
public:
    ActionRunner(Services &services, AgentRouter &router)
        : services_(services)
        , router_(router) {}

    /// The rest of a brain's turn: its actions one by one, then at most two more answers to what
    /// they found out. Dropping the task starts nothing more; the action under way is finished.
    Task<> finish(TurnResult result, ToolBrain &brain, RouteHints hints);

private:
    struct Handlers;
    /// What the request is about, and whether the brain has said what it is doing.
    struct Context {
        RouteHints hints;
        bool hasSpoken = false;
    };

    /// Lets the brain read the outcomes. When it gives nothing, the user has been told.
    Task<std::optional<TurnResult>> followUp(ToolBrain &brain, QList<BrainAction> actions,
                                             QList<ToolOutcome> outcomes, int request);
    void say(const QString &line, int request = 0);
    void show(const QString &answer);

    Task<ToolOutcome> run(BrainAction action, Context context);
    Task<> complete(Task<ToolOutcome> action, Completion<ToolOutcome> done);
    Task<ToolOutcome> openApp(QString name);
    ToolOutcome performOn(const Intent &intent, const QString &name);
    ToolOutcome perform(const Intent &intent);
    ToolOutcome calculate(const QString &expression);

    Services &services_;
    AgentRouter &router_;
    TaskGroup running_;
};

} // namespace vebo
