#pragma once

#include <memory>

#include <QObject>
#include <QSet>

#include "platform/delayed_sound.h"
#include "platform/recording.h"
#include "platform/speech_session.h"
#include "voice/answer_sound.h"
#include "voice/microphone_sound.h"
#include "voice/voice_check.h"
#include "voice/voice_endpointer.h"

namespace vebo {

/// Hears the wake word and commands. The microphone is open only while it waits for the wake word
/// or takes a command, and without the wake word the recogniser is loaded only for commands. Its
/// signals come from the event loop, never inside a call.
///
///     VoiceController voice(clock, AudioCapture::ofSystem(clock),
///     SpeechRecognizer::ofSystem(clock)); voice.setLocale(…); voice.setWakeWordEnabled(…);
///     voice.start();
class VoiceController : public QObject {
    Q_OBJECT

public:
    VoiceController(Clock &clock, std::unique_ptr<AudioCapture> capture,
                    std::unique_ptr<SpeechRecognizer> recognizer);
    ~VoiceController() override;

    /// There is a microphone, and a recogniser for the language. Until then, all that asks it to
    /// take a command does nothing.
    bool canListen() const;
    bool hasMicrophone() const { return microphone_.capture().hasMicrophone(); }
    bool isMicrophoneMuted() const { return microphone_.capture().isMuted(); }
    /// The error says how to get the recogniser.
    Result<> understandsLanguage() const;
    /// At once, while listeningChanged() is still to come.
    bool isTakingCommand() const;

    /// Somebody has begun to speak, and may be calling it by name.
    bool hearsSomething() const;
    /// A command is being taken. It knows that at once, before any signal tells.
    bool isListening() const { return isTakingCommand() || unfinished_; }
    /// Vebo has begun this command itself, after a question.
    bool listensForAnAnswer() const { return listensForAnAnswer_; }
    /// And nobody has called it by name or pressed a key since: the last command may be talk.
    bool wasUnaddressed() const { return wasUnaddressed_; }
    /// Its name was heard in the middle of talk, so the last command may be that.
    bool wasCalledInTalk() const { return wasCalledInTalk_; }
    /// How well the last command was heard, up to 1. Below that a yes may have been a no.
    double clarity() const { return clarity_; }

    /// Nothing is heard before. Calling it again is harmless.
    void start();
    void setLocale(const QString &localeID);
    void setWakeWordEnabled(bool enabled);
    /// Names and words that the user may well say.
    void setContextualStrings(const QStringList &strings);

    void setMuted(bool muted);                          ///< Vebo speaks
    void setCallPaused(bool paused);                    ///< another application uses the microphone
    void setSuspended(bool suspended);                  ///< nobody is there
    void setLocked(bool locked) { isLocked_ = locked; } ///< behind a locked screen it can't listen
    void setLongForm(bool on);                          ///< longer pauses and commands
    void setDictation(); ///< the same, and every word is text, until the long form ends
    /// Tells of a single short word, which may be no more than a breath, whether it is an order or
    /// an answer.
    void setMeaning(std::function<bool(const QString &)> isMeant);

    void setWakeGuard(bool mediaAloud, const VoiceProfile &profile) {
        voiceCheck_.setProfile(mediaAloud, profile);
    }

    void startCommand(bool longForm); ///< nothing when one is being taken
    /// Whose voice the last command was in.
    VoiceVerdict lastSpeaker() const { return voiceCheck_.speakerOf(lastCommand_); }

    /// From the end of a question of Vebo's on, unless the user would rather open the microphone
    /// themselves. Takes the ways to say each answer, or nothing where any words may be one.
    void listenForAnswer(const QList<QStringList> &answers);
    /// What was heard was no answer. False when there has been time enough for one.
    bool listenOn();
    void finishCommand();
    void toggleCommand(); ///< starts a command, or finishes it
    /// When Vebo has opened the microphone and nothing was heard yet, the user now has all the time
    /// to begin. False otherwise.
    bool takeOver();
    void cancel(); ///< no command will be heard

    Q_SIGNAL void listeningChanged(bool on); ///< takes a command
    /// The next command's words began then or later: with the sound in which Vebo may be called by
    /// name, or with a key.
    Q_SIGNAL void speechBegan(std::chrono::milliseconds uptime);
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

private:
    using Mode = VoiceEndpointer::Mode;

    template <typename... Parameters, typename... Values>
    void post(void (VoiceController::*signal)(Parameters...), Values... values) {
        QMetaObject::invokeMethod(
            this, [=, this] { Q_EMIT(this->*signal)(values...); }, Qt::QueuedConnection);
    }

    void prepareSpeech();
    void stopRecognition();
    void unloadUnlessNeeded();
    void updateMicrophone();
    bool announceBeginning();
    void announceCommand(const QString &text);
    void takeAnswer();
    bool isAnswer() const;

    milliseconds backlog() const;
    bool isSilent() const;
    void hear(const AudioBuffer &sound, milliseconds heardAt);
    void judge();

    void apply(const VoiceEndpointer::Actions &actions);
    void carryOut(const VoiceEndpointer::StartRecognition &start);
    void carryOut(const VoiceEndpointer::StopRecognition &stop);
    void carryOut(const VoiceEndpointer::Wake &wake);
    void carryOut(const VoiceEndpointer::CommandUpdate &update);
    void carryOut(const VoiceEndpointer::Finish &finish);
    Task<> awaitLastWord();
    void handOverUnfinished();
    void dropHalf();

    Clock &clock_;
    MicrophoneSound microphone_;
    SpeechSession speech_;
    VoiceEndpointer endpointer_;

    bool isStarted_ = false;
    bool isLocked_ = false;
    bool isMuted_ = false;
    bool listensForAnAnswer_ = false;
    bool isAddressed_ = false;
    milliseconds answerAskedAt_{};
    QList<QStringList> expectedAnswers_;
    AnswerSound answerSound_;
    /// Speech, since the sound of this command has broken off.
    std::optional<milliseconds> heardSinceBreak_;
    QSet<QString> givenAdvice_;
    Mode mode_ = Mode::off; ///< the last one acted upon
    bool isActive_ = false;

    bool isRecognizing_ = false;
    DelayedCall unloading_;
    QString lastHeard_;
    bool hasSpeech_ = false; ///< perhaps, since the command began
    DelayedSound unjudged_;  ///< what the endpointer has yet to get
    Recording preroll_;      ///< heard while nothing is recognised
    Recording sound_;        ///< of this recognition, but for a call by name
    QList<AudioBuffer> lastCommand_;

    VoiceCheck voiceCheck_;

    std::optional<QString> unfinished_; ///< a command that has ended, but for its recognition
    bool wasUnaddressed_ = false;
    double clarity_ = 1;
    bool wasCalledInTalk_ = false;
    TaskSlot finishing_;
};

} // namespace vebo
