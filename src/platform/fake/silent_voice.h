#pragma once

#include <QScopeGuard>

#include "platform/speech_voice.h"

namespace vebo {

/// Says nothing: it keeps what it was asked to say, and each line lasts until the test ends it.
class SilentVoice : public SpeechVoice {
public:
    std::vector<SpeechRequest> asked;
    bool isSpeaking = false;
    QList<VoiceInfo> known;

    void endLine(Result<> result = {}) { end_.complete(std::move(result)); }

    Task<Result<>> speak(SpeechRequest request, std::function<void()> started) override {
        isSpeaking = true;
        const QScopeGuard ending([this] { isSpeaking = false; });
        const auto end = end_ = Completion<Result<>>();
        asked.push_back(request);
        started();
        co_return co_await end;
    }
    Task<QList<VoiceInfo>> installed() override { co_return known; }

private:
    Completion<Result<>> end_;
};

} // namespace vebo
