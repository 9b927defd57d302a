#pragma once

#include "assistant/brain_turns.h"

namespace vebo {

/// Requests that name a coding agent, a project or one of their conversations.
class AgentIntents {
public:
    AgentIntents(Clock &clock, AppModel &model, TurnState &turn, SpeechDesk &speech,
                 VoiceController &voice, AgentDesk &agents, Brains &brains, Router &router,
                 BrainTurns &turns);

    /// `text` is the whole request.
    void handle(const intent::Ask &ask, const QString &text);
    void handle(const intent::SwitchSession &change, const QString &text);
    void handle(const intent::ContinueSession &request);
    void handle(const intent::NewChat &request);

private:
    void callAgent(const intent::Ask &ask);
    RouteHints hintsFor(const intent::Ask &ask);
    RouteHints merged(const RouteHints &pending, const RouteHints &answer) const;
    void say(const QString &text, const QString &symbol);

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    SpeechDesk &speech_;
    VoiceController &voice_;
    AgentDesk &agents_;
    Brains &brains_;
    Router &router_;
    BrainTurns &turns_;
    std::optional<AITarget> newSession_; ///< the agent's next request starts a new conversation
    TaskGroup tasks_;
};

} // namespace vebo
