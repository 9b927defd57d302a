#pragma once

#include "base/task.h"
#include "language/ai_target.h"
#include "language/intent.h"
#include "model/jobs/project.h"
#include "model/jobs/route_hints.h"
#include "model/questions/question.h"

namespace vebo {

class AgentRouter;
class BrainTurns;
struct Services;

/// Requests that name a coding agent, a project or one of their conversations.
class AgentIntents {
public:
    AgentIntents(Services &services, AgentRouter &router, BrainTurns &turns);

    /// `text` is the whole request.
    void handle(const intent::Ask &ask, const QString &text);
    void handle(const intent::SwitchSession &change, const QString &text);
    void handle(const intent::ContinueSession &request, const QString &text);
    void handle(const intent::NewChat &request);

    /// The project whose name was said. Vebo says so when there is none.
    std::optional<Project> findProject(const QString &spoken);
    /// Coding requests go to this project from now on.
    void focusProject(const QString &name);

    /// Asks what a coding agent should do.
    void askForTask(const QString &line, std::function<void(const QString &task)> start);

private:
    void callAgent(const intent::Ask &ask);
    void route(const intent::Ask &ask, const QString &text, const RouteHints &said);
    Intent readAgain(const QString &text) const;
    void switchTo(const intent::SwitchSession &change);
    AITarget workerCalled(AITarget agent) const;
    void continueWith(AITarget agent, RouteHints hints, bool hasTask);
    RouteHints hintsFor(const intent::Ask &ask, RouteHints said);
    std::optional<AITarget> worksNext() const;
    bool addsToWork(AITarget agent, const RouteHints &hints, const QString &text) const;
    std::optional<AITarget> coderMeant(const RouteHints &hints, const QString &text) const;
    void say(const QString &text, const QString &symbol);

    Services &services_;
    AgentRouter &router_;
    BrainTurns &turns_;
    std::optional<AITarget> newSession_; ///< the agent's next request starts a new conversation
    Question question_;
    TaskGroup tasks_;
};

} // namespace vebo
