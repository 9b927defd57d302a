#pragma once

#include "answers/listening/speech_gate.h"
#include "answers/listening/stealth_heard.h"
#include "platform/recording.h"
#include "platform/speech_session.h"

namespace vebo {

/// Turns the sound of one source into sentences. Until it is settled which language is spoken, both
/// are tried on each utterance. Then it is recognised in that one while it is spoken; when the
/// result is weak the other language hears it too, and becomes the current one if it wins.
///
/// Its time is that of the sound. What comes while an utterance is being settled waits, and is then
/// heard as if it had just been said.
class StealthChannel {
public:
    StealthChannel(Clock &clock, StealthBand::Source source, SpeechSession &active,
                   SpeechSession &other, std::function<void(const StealthHeard &)> onHeard);
    ~StealthChannel();

    void feed(const AudioBuffer &sound);

private:
    void goOn();
    void handle(const AudioBuffer &sound);
    void judge(float level, qsizetype samples);
    void expectSound();
    void begin();
    Task<> settle();
    Task<RecognitionTake> hearInOtherLanguage();
    void tell(const QStringList &sentences);

    Clock &clock_;
    StealthBand::Source source_;
    SpeechSession *active_;
    SpeechSession *other_;
    std::function<void(const StealthHeard &)> onHeard_;

    SpeechGate gate_;
    qsizetype position_ = 0; ///< the samples that the gate has had
    Recording waiting_;
    Recording preroll_;
    Recording utterance_;
    bool isLanguageSettled_;
    qsizetype wordsTold_ = 0; ///< of the utterance
    bool isSettling_ = false;
    DelayedCall standstill_;
    TaskSlot settling_;
};

} // namespace vebo
