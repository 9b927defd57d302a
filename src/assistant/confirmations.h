#pragma once

#include "assistant/agent_desk.h"
#include "assistant/speech_desk.h"
#include "voice/voice_controller.h"

namespace vebo {

/// Risky actions wait for the word "confirm": a plain yes is not enough.
class Confirmations {
public:
    Confirmations(Clock &clock, AppModel &model, TurnState &turn, SpeechDesk &speech,
                  VoiceController &voice, AgentDesk &agents);

    /// Asks, and runs the action if it is confirmed within a minute.
    void request(const QString &question, std::function<Task<>()> action);

    /// For every other request while an action waits: true when it was an answer to the question.
    /// Otherwise the action is dropped.
    bool settle(const Intent &intent);

    /// The user said "confirm".
    void confirm();

private:
    void ask(const QString &question);

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    SpeechDesk &speech_;
    VoiceController &voice_;
    AgentDesk &agents_;
    TaskGroup actions_;
};

} // namespace vebo
