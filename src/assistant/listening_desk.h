#pragma once

#include "assistant/speech_desk.h"
#include "assistant/stop_control.h"
#include "assistant/voice_desk.h"
#include "platform/hot_key.h"
#include "voice/chord_monitor.h"

namespace vebo {

/// The keys that make Vebo listen or stop, and what the notch shows of it.
class ListeningDesk : public QObject {
public:
    ListeningDesk(Clock &clock, AppModel &model, TurnState &turn, SpeechDesk &speech,
                  Speaker &speaker, VoiceController &voice, VoiceDesk &voices, ScreenGuide &guide,
                  StopControl &stop, std::unique_ptr<KeyWatch> keys);

    /// The talk key and the talk button. Where Vebo can't listen they open the page for typing.
    void talk();
    /// The next command is typed at the cursor instead of being carried out.
    void toggleDictation();

    /// Takes the keys. The talk key's name then stands in the model.
    void start();

    /// The user talks, or is about to: Vebo waits with its next line.
    bool holdsSpeech() const;
    bool isChordHeld() const { return chord_.isHeld(); }

    /// Speech has begun or ended: Vebo does not listen to itself.
    void speakingChanged();

private:
    void connectVoice();
    void connectChord();
    void setDictationKey(bool wanted);
    /// Escape belongs to Vebo only while there is something to stop.
    void updateEscapeKey();
    void listeningChanged(bool on);
    void wakeIgnored();
    void openReplyPage();
    void recordLatency();

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    SpeechDesk &speech_;
    Speaker &speaker_;
    VoiceController &voice_;
    VoiceDesk &voices_;
    ScreenGuide &guide_;
    StopControl &stop_;
    ChordMonitor chord_;

    std::unique_ptr<HotKey> talkKey_, dictationKey_, escapeKey_;
    std::optional<milliseconds> wakeIgnoredShownAt_;
    bool micActive_ = false; ///< checks for the wake word, or takes a command
    Alarm unmuting_;
};

} // namespace vebo
