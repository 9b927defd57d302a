#pragma once

#include "model/brain.h"
#include "model/notch/stealth_band.h"
#include "model/values/live_question.h"
#include "model/values/voice_verdict.h"
#include "platform/applications.h"
#include "platform/audio_buffer.h"

namespace vebo {

class AppModel;

/// What stealth mode needs of the rest of Vebo.
struct StealthHost {
    AppModel &model;
    Brain &brain;

    /// It stays until it is hidden or replaced.
    std::function<void(const StealthBand &)> showBand;
    /// The one on show, unless another has replaced it by then.
    std::function<void(milliseconds delay)> hideBandAfter;

    /// Looks for the local model again, unless it is ready.
    std::function<Task<>()> prepareBrain;

    std::function<Task<VoiceVerdict>(QList<AudioBuffer> sound)> whoseVoice;
    std::function<QList<AppEntry>()> programs; ///< those that are installed
};

} // namespace vebo
