/*
 * Runs one recognition at a time and keeps its latest transcript, from which finish() takes the
 * result. finish() waits on end_, which either the final transcript or the deadline completes,
 * whichever comes first.
 */
#include "platform/speech_session.h"

namespace vebo {

SpeechSession::SpeechSession(Clock &clock, std::unique_ptr<SpeechRecognizer> recognizer)
    : clock_(clock)
    , recognizer_(std::move(recognizer)) {}

void SpeechSession::start(std::function<void(const QString &)> onText) {
    stop();
    if (!recognizer_->understands(request.localeID))
        return;
    isRunning_ = true;
    latest_ = {};
    recognizer_->start(request, [this, onText = std::move(onText)](const Transcript &transcript) {
        const bool isNew = transcript.text != latest_.text;
        // Stored before end_ completes, since finish() reads its result from here.
        latest_ = transcript;
        if (transcript.isFinal)
            end_.complete();
        if (isNew)
            onText(transcript.text);
    });
}

void SpeechSession::append(const AudioBuffer &sound) {
    if (isRunning_)
        recognizer_->append(sound);
}

void SpeechSession::stop() {
    // Otherwise the deadline would still complete end_, and an awaited finish() would return after
    // all.
    deadline_.stop();
    if (std::exchange(isRunning_, false))
        recognizer_->cancel();
}

Task<RecognitionTake> SpeechSession::finish(milliseconds timeout) {
    if (!isRunning_)
        co_return RecognitionTake{.localeID = request.localeID};
    if (!latest_.isFinal) {
        recognizer_->endAudio();
        // A new one each time: the last may be complete already, and waiting for it would end at
        // once.
        const Completion<> end = end_ = {};
        deadline_.start(giveUpAfter(timeout));
        co_await end;
    }
    co_return RecognitionTake{latest_.text, latest_.confidence, request.localeID};
}

Task<> SpeechSession::giveUpAfter(milliseconds timeout) {
    while (recognizer_->backlog() > 0ms)
        co_await clock_.pause(50ms);
    co_await clock_.pause(timeout);
    end_.complete();
}

} // namespace vebo
