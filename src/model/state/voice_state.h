#pragma once

#include "base/voice_info.h"
#include "model/state/model_part.h"

namespace vebo {

/// How loud the microphone is, from 0 to 1. It changes far more often than the rest of the model.
class AudioMeter : public QObject {
    Q_OBJECT
    VEBO_OBSERVABLE(float, level, setLevel, 0)

public:
    Q_SIGNAL void changed();
};

/// What Vebo hears and says, and with which microphone and voices.
class VoiceState : public ModelPart {
    Q_OBJECT
    Q_PROPERTY(vebo::AudioMeter *meter READ meter CONSTANT)

    VEBO_OBSERVABLE(bool, isListening, setIsListening, false)
    VEBO_OBSERVABLE(bool, isThinking, setIsThinking, false)
    /// A brain's turn goes on, also in the silence between two of its sentences.
    VEBO_OBSERVABLE(bool, isAnswering, setIsAnswering, false)
    VEBO_OBSERVABLE(bool, isDictating, setIsDictating, false)
    VEBO_OBSERVABLE(QString, transcript, setTranscript, {}) ///< what is being heard
    /// The line being spoken.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, speechCaption, setSpeechCaption, {})
    /// All that was said in answer to the latest request that got one.
    VEBO_OBSERVABLE(QString, lastAnswer, setLastAnswer, {})
    VEBO_OBSERVABLE(QString, lastLatency, setLastLatency, {})
    /// Empty where there is no talk key.
    VEBO_OBSERVABLE(QString, hotKeyLabel, setHotKeyLabel, "Alt+Space")

    VEBO_OBSERVABLE(bool, micPaused, setMicPaused, false) ///< another application uses it
    /// Why it is closed.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, micSleep, setMicSleep, {})
    VEBO_OBSERVABLE(bool, mediaPlaying, setMediaPlaying, false)
    VEBO_OBSERVABLE(bool, userAway, setUserAway, false)

    VEBO_OBSERVABLE(QString, voiceProfileStatus, setVoiceProfileStatus, {})
    VEBO_OBSERVABLE(bool, calibratingVoice, setCalibratingVoice, false)
    VEBO_OBSERVABLE_AS(QVariant, QList<VoiceInfo>, voices, setVoices, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, systemVoiceLabel, setSystemVoiceLabel, {})

public:
    /// It changes far more often than the rest, and tells only its own listeners.
    AudioMeter *meter() { return &meter_; }

private:
    AudioMeter meter_;
};

} // namespace vebo
