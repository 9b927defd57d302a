#pragma once

#include "assistant/voice/talk_key.h"
#include "base/clock.h"
#include "model/values/speech_kind.h"
#include "platform/hot_key.h"
#include "platform/key_watch.h"
#include "voice/chord_monitor.h"

namespace vebo {

class StopControl;
struct Services;

/// The keys that make Vebo listen or stop, and what the notch shows of it.
class ListeningControl : public QObject {
public:
    ListeningControl(Services &services, StopControl &stop);

    /// The talk key and the talk button. Where Vebo can't listen they open the page for typing.
    void talk();
    /// The next command is typed at the cursor instead of being carried out.
    void toggleDictation();

    /// Takes the keys. The talk key's name then stands in the model.
    void start();

    /// The user talks or writes, or is about to: Vebo waits with its next line of this kind.
    bool holdsSpeech(SpeechKind kind) const;

    /// Speech has begun or ended: Vebo does not listen to itself.
    void speakingChanged();

private:
    void connectVoice();
    void connectChord();
    void noteKey();
    void setDictationKey(bool wanted);
    /// Escape belongs to Vebo only while there is something to stop, or the pointer is on the open
    /// notch.
    void updateEscapeKey();
    bool hasSomethingToStop() const;
    void listeningChanged(bool on);
    void wakeIgnored();
    /// The user wants to talk: the answer that Vebo was giving is over.
    void interrupt();
    void openReplyPage();
    void recordLatency();

    Services &services_;
    StopControl &stop_;
    ChordMonitor chord_;

    std::optional<TalkKey> talkKey_;
    std::unique_ptr<HotKey> dictationKey_, escapeKey_;
    std::optional<milliseconds> wakeIgnoredShownAt_;
    milliseconds keyboardLeftAt_{}; ///< by Vebo, or taken
    bool chordBeganCommand_ = false;
    DelayedCall unmuting_;
};

} // namespace vebo
