#pragma once

#include "base/task.h"
#include "model/values/speech_kind.h"

namespace vebo {

class Announcer;
class AppModel;
class Clock;
class InputWatch;
class OpenMatters;
class VoiceController;
struct TurnState;

/// Lets the user answer a question of Vebo's without the wake word: in words, or on the reply page
/// where Vebo can't listen.
class FollowUp {
public:
    FollowUp(Clock &clock, AppModel &model, TurnState &turn, OpenMatters &matters,
             Announcer &announcer, VoiceController &voice, InputWatch &input);

    /// A line of this kind has been delivered.
    void listenAfter(SpeechKind kind);
    /// Others were talking, and the user may yet answer.
    void listenOn();
    /// The answer may be typed instead. The page takes the keyboard, but not from somebody who has
    /// lately been writing in another program.
    void letType() { opening_.start(openPage()); }

private:
    Task<> listenOnceRead();
    bool isToAnswer() const;
    void listen();
    Task<> openPage();

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    OpenMatters &matters_;
    Announcer &announcer_;
    VoiceController &voice_;
    InputWatch &input_;
    TaskSlot reading_;
    TaskSlot opening_;
};

} // namespace vebo
