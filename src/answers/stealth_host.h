#pragma once

#include "model/brain.h"
#include "model/notch/stealth_band.h"
#include "model/values/live_question.h"
#include "model/values/voice_verdict.h"
#include "platform/audio_buffer.h"

namespace vebo {

class AppModel;

/// What stealth mode needs of the rest of Vebo.
class StealthHost {
public:
    virtual ~StealthHost() = default;

    virtual AppModel &model() = 0;

    /// It stays until it is hidden or replaced.
    virtual void showBand(const StealthBand &band) = 0;
    /// The one on show, unless another has replaced it by then.
    virtual void hideBandAfter(milliseconds delay) = 0;

    /// Looks for the local model again, unless it is ready.
    virtual Task<> prepareBrain() = 0;
    virtual Brain &brain() = 0;
    /// One sentence of the system's own model, where there is one.
    virtual Task<std::optional<QString>> reply(QString question) = 0;

    virtual Task<VoiceVerdict> whoseVoice(QList<AudioBuffer> sound) = 0;
    /// What the menu calls the program, or else its identifier.
    virtual QString programName(const QString &programID) const = 0;
};

} // namespace vebo
