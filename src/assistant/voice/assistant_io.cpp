#include "assistant/voice/assistant_io.h"

#include "assistant/voice/announcer.h"
#include "model/app_model.h"
#include "voice/voice_controller.h"

namespace vebo {

void AssistantIO::speak(const QString &text, SpeechKind kind, std::function<void()> then,
                        OpenMatter *about) {
    announcer_.speak(text, kind, std::move(then), about);
}

void AssistantIO::tellResult(const QString &text, std::function<void()> heard) {
    announcer_.speak(text, SpeechKind::jobResult, {}, nullptr, 0, std::move(heard));
}

void AssistantIO::speakAnswer(const QStringList &sentences) {
    --answers_;
    for (const QString &sentence : sentences)
        announcer_.speakAnswer(sentence, answers_);
}

void AssistantIO::earcon(const QString &name) {
    announcer_.earcon(name);
}

void AssistantIO::toggleListening() {
    if (voice_.isListening())
        voice_.finishCommand();
    else
        voice_.startCommand(false);
}

} // namespace vebo
