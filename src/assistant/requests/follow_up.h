#pragma once

#include "base/clock.h"
#include "model/values/speech_kind.h"

namespace vebo {

class AppModel;
class BrainTurns;
class ListeningControl;
class ScreenGuide;
class Speaker;
class VoiceController;
struct TurnState;

/// Opens the microphone after a question, so that it can be answered without the wake word.
class FollowUp {
public:
    FollowUp(Clock &clock, AppModel &model, TurnState &turn, Speaker &speaker,
             VoiceController &voice, ListeningControl &listening, BrainTurns &turns,
             ScreenGuide &guide);

    /// A line of this kind has been delivered.
    void listenAfter(SpeechKind kind);

private:
    void offerTyping();
    bool isTimeToListen() const;

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    Speaker &speaker_;
    VoiceController &voice_;
    ListeningControl &listening_;
    BrainTurns &turns_;
    ScreenGuide &guide_;
    DelayedCall opening_;
};

} // namespace vebo
