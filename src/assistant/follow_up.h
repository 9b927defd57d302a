#pragma once

#include "assistant/listening_desk.h"

namespace vebo {

/// Opens the microphone after a question, so that it can be answered without the wake word.
class FollowUp {
public:
    FollowUp(Clock &clock, AppModel &model, TurnState &turn, Speaker &speaker,
             VoiceController &voice, ListeningDesk &listening, BrainTurns &turns,
             ScreenGuide &guide);

    /// A line of this kind has been delivered.
    void listenAfter(SpeechKind kind);

private:
    bool isTimeToListen() const;

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    Speaker &speaker_;
    VoiceController &voice_;
    ListeningDesk &listening_;
    BrainTurns &turns_;
    ScreenGuide &guide_;
    Alarm opening_;
};

} // namespace vebo
