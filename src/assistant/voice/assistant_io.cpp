/*
 * Passes results, answers and the listening toggle on to the announcer and the voice controller;
 * each spoken answer takes a fresh negative number that all its sentences share.
 */
#include "assistant/voice/assistant_io.h"

#include "voice/voice_controller.h"

namespace vebo {

void AssistantIO::tellResult(const QString &text, std::function<void()> heard) {
    announcer_.speak(text, SpeechKind::jobResult, {}, nullptr, 0, std::move(heard));
}

void AssistantIO::speakAnswer(const QStringList &sentences) {
    --answers_;
    for (const QString &sentence : sentences)
        announcer_.speakAnswer(sentence, answers_);
}

void AssistantIO::toggleListening() {
    if (voice_.isListening())
        voice_.finishCommand();
    else
        voice_.startCommand(false);
}

} // namespace vebo
