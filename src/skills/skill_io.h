#pragma once

#include <functional>

#include "model/app_model.h"
#include "model/values/speech_kind.h"

namespace vebo {

/// What a skill may ask of the assistant.
class SkillIO {
public:
    virtual ~SkillIO() = default;

    virtual AppModel &model() = 0;
    /// `then` runs when the line has been spoken, or at once when it isn't.
    virtual void speak(const QString &text, SpeechKind kind, std::function<void()> then = {}) = 0;
    virtual void earcon(const QString &name) = 0;
    virtual void toggleListening() = 0;

    /// Shows what has been done and, with `announce`, says it.
    void confirm(const QString &text, const QString &symbol, bool announce);

    /// Shows and says what went wrong, whoever asked.
    void fail(const QString &text);
};

} // namespace vebo
