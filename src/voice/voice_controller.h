#pragma once

#include <memory>

#include <QObject>

#include "base/clock.h"
#include "platform/audio_capture.h"
#include "platform/speech_recognizer.h"
#include "voice/voice_profile.h"

namespace vebo {

/// Hears the wake word and commands. The microphone is open only while it waits for the wake word
/// or takes a command. Its signals come from the event loop, never inside a call.
///
///     VoiceController voice(clock, AudioCapture::ofSystem(), SpeechRecognizer::ofSystem(clock));
///     voice.setLocale(…); voice.setWakeWordEnabled(…); voice.start();
class VoiceController : public QObject {
    Q_OBJECT

public:
    VoiceController(Clock &clock, std::unique_ptr<AudioCapture> capture,
                    std::unique_ptr<SpeechRecognizer> recognizer);
    ~VoiceController() override;

    /// There is a microphone, and a recogniser for the language. Until then, all that asks it to
    /// take a command does nothing.
    bool canListen() const;

    /// Nothing is heard before. Calling it again is harmless.
    void start();
    void setLocale(const QString &localeID);
    void setWakeWordEnabled(bool enabled);
    /// Names and words that the user may well say.
    void setContextualStrings(const QStringList &strings);

    void setMuted(bool muted);         ///< Vebo speaks
    void setCallPaused(bool paused);   ///< another application uses the microphone
    void setSuspended(bool suspended); ///< nobody is there
    void setLongForm(bool on);         ///< for dictation: longer pauses and commands

    /// While speech comes out of the loudspeakers, only "Hey Vebo" wakes it, and not in a voice
    /// that is far from the profile.
    void setWakeGuard(bool mediaAloud, const VoiceProfile &profile);

    void startCommand(bool longForm); ///< nothing when one is being taken
    void finishCommand();
    void toggleCommand(); ///< starts a command, or finishes it
    void cancel();        ///< no command will be heard

    Q_SIGNAL void listeningChanged(bool on); ///< takes a command
    Q_SIGNAL void transcriptChanged(const QString &text);
    Q_SIGNAL void commandHeard(const QString &text); ///< may be empty
    Q_SIGNAL void levelChanged(double level);        ///< from 0 to 1, while it takes a command
    Q_SIGNAL void activityChanged(bool active); ///< checks for the wake word, or takes a command
    Q_SIGNAL void wakeIgnored();                ///< by the wake guard
    Q_SIGNAL void voiceHeard(const VoiceSample &sample); ///< the user's, from a command

    /// The microphone doesn't work. Said once until it has worked again.
    Q_SIGNAL void failed(const QString &reason);
    /// What to get, and where to put it, for the chosen language. Said once for each language.
    Q_SIGNAL void languageMissing(const QString &advice);
};

} // namespace vebo
