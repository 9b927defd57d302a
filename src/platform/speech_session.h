#pragma once

#include "base/clock.h"
#include "platform/speech_recognizer.h"

namespace vebo {

/// What was understood in the end.
struct RecognitionTake {
    QString text;
    std::optional<double> confidence; ///< only when the recogniser came to its end in time
    QString localeID;
};

/// Recognises speech over and over: start, append, then stop or finish.
class SpeechSession {
public:
    SpeechSession(Clock &clock, std::unique_ptr<SpeechRecognizer> recognizer);

    SpeechRecognizer::Request request; ///< for the next start

    SpeechRecognizer &recognizer() const { return *recognizer_; }

    /// `onText` gets the whole text since now each time it changes. Does nothing but end the
    /// recognition before when the language is not understood.
    void start(std::function<void(const QString &)> onText);
    void append(const AudioBuffer &sound);
    /// No result comes after it, not even for a finish() that is awaited.
    void stop();

    /// Ends the sound and waits for the final text, or takes what there is when the time is up.
    /// That time begins once the recogniser has caught up. Without a running recognition that is an
    /// empty text.
    Task<RecognitionTake> finish(milliseconds timeout);

private:
    Task<> giveUpAfter(milliseconds timeout);

    Clock &clock_;
    std::unique_ptr<SpeechRecognizer> recognizer_;
    bool isRunning_ = false;
    Transcript latest_;
    Completion<> end_; ///< what finish() waits for
    TaskSlot deadline_;
};

} // namespace vebo
