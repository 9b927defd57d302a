#pragma once

#include "assistant/agent_desk.h"
#include "assistant/situation.h"
#include "assistant/speech_desk.h"
#include "brains/router/decision_validator.h"
#include "voice/voice_controller.h"

namespace vebo {

/// Finds out which coding agent gets a request, and asks the user when that isn't clear.
class Router {
public:
    Router(Clock &clock, AppModel &model, TurnState &turn, SpeechDesk &speech, Brains &brains,
           AgentDesk &agents, Situation &situation, VoiceController &voice);

    /// For a request that no brain has answered. Without a brain to decide, only an agent whom the
    /// user has named gets it.
    Task<> route(RouteHints hints);

    /// A brain wants an agent to do it. With `confirm` Vebo says who does. Gives what to tell the
    /// brain.
    QString delegate(const BrainDecision &decision, const RouteHints &hints, bool confirm);

private:
    void follow(const Route &route, const RouteHints &hints, bool confirm);
    ValidationContext context() const;

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    SpeechDesk &speech_;
    Brains &brains_;
    AgentDesk &agents_;
    Situation &situation_;
    VoiceController &voice_;
};

} // namespace vebo
