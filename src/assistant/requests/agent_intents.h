#pragma once

#include "base/task.h"
#include "language/ai_target.h"
#include "language/intent.h"
#include "model/jobs/project.h"
#include "model/jobs/route_hints.h"

namespace vebo {

class AgentRouter;
class Announcer;
class AppModel;
class BrainTurns;
class Brains;
class Clock;
class CodingJobs;
class VoiceController;
struct TurnState;

/// Requests that name a coding agent, a project or one of their conversations.
class AgentIntents {
public:
    AgentIntents(Clock &clock, AppModel &model, TurnState &turn, Announcer &announcer,
                 VoiceController &voice, CodingJobs &agents, Brains &brains, AgentRouter &router,
                 BrainTurns &turns);

    /// `text` is the whole request.
    void handle(const intent::Ask &ask, const QString &text);
    void handle(const intent::SwitchSession &change, const QString &text);
    void handle(const intent::ContinueSession &request, const QString &text);
    void handle(const intent::NewChat &request);

    /// The project whose name was said. Vebo says so when there is none.
    std::optional<Project> findProject(const QString &spoken);
    /// Coding requests go to this project from now on.
    void focusProject(const QString &name);

private:
    void callAgent(const intent::Ask &ask);
    RouteHints hintsFor(const intent::Ask &ask);
    bool isForClaudeCode(const RouteHints &hints) const;
    RouteHints merged(const RouteHints &pending, const RouteHints &answer) const;
    void say(const QString &text, const QString &symbol);

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    Announcer &announcer_;
    VoiceController &voice_;
    CodingJobs &agents_;
    Brains &brains_;
    AgentRouter &router_;
    BrainTurns &turns_;
    std::optional<AITarget> newSession_; ///< the agent's next request starts a new conversation
    TaskGroup tasks_;
};

} // namespace vebo
