#pragma once

#include "assistant/questions/task_question.h"
#include "base/task.h"
#include "language/ai_target.h"
#include "language/intent.h"
#include "model/jobs/project.h"
#include "model/jobs/route_hints.h"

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

    TaskQuestion &question() { return question_; }

private:
    void callAgent(const intent::Ask &ask);
    RouteHints hintsFor(const intent::Ask &ask);
    std::optional<AITarget> worksNext() const;
    bool addsToWork(AITarget agent, const RouteHints &hints, const QString &text) const;
    std::optional<AITarget> coderMeant(const RouteHints &hints, const QString &text) const;
    void say(const QString &text, const QString &symbol);

    Services &services_;
    AgentRouter &router_;
    BrainTurns &turns_;
    std::optional<AITarget> newSession_; ///< the agent's next request starts a new conversation
    TaskQuestion question_;
    TaskGroup tasks_;
};

} // namespace vebo
