#pragma once

#include "base/task.h"
#include "model/values/speech_kind.h"

namespace vebo {

struct Services;

/// Lets the user answer a question of Vebo's without the wake word: in words, or on the reply page
/// where Vebo can't listen.
class FollowUp {
public:
    explicit FollowUp(Services &services)
        : services_(services) {}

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

    Services &services_;
    TaskSlot reading_;
    TaskSlot opening_;
};

} // namespace vebo
