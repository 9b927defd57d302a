#pragma once

#include "base/task.h"
#include "model/values/speech_kind.h"

namespace vebo {

class Announcer;
class AppModel;
class Clock;
class OpenMatters;
class VoiceController;
struct TurnState;

/// Lets the user answer a question of Vebo's without the wake word: in words, or on the reply page
/// where Vebo can't listen.
class FollowUp {
public:
    FollowUp(Clock &clock, AppModel &model, TurnState &turn, OpenMatters &matters,
             Announcer &announcer, VoiceController &voice);

    /// A line of this kind has been delivered.
    void listenAfter(SpeechKind kind);

private:
    Task<> listenOnceRead();
    void listen();

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    OpenMatters &matters_;
    Announcer &announcer_;
    VoiceController &voice_;
    TaskSlot opening_;
};

} // namespace vebo
