#pragma once

#include <functional>

#include "base/clock.h"
#include "base/error.h"
#include "base/voice_info.h"

namespace vebo {

struct SpeechRequest {
    QString text;
    QString voice;    ///< as listed; for any other name, or language, the language's own one speaks
    QString language; ///< such as "it-IT"; empty for that of the voice
    int wordsPerMinute = 190;

    bool operator==(const SpeechRequest &) const = default;
};

/// The program that turns text into speech.
class SpeechVoice {
public:
    virtual ~SpeechVoice() = default;

    /// Ends once all has been heard. `started` is called when the first sound is there. Dropping
    /// the task is silence at once.
    ///
    /// Fails with notFound when there is no such program, timedOut when it hangs, invalid when it
    /// breaks down, unavailable when there is nothing to hear it on.
    virtual Task<Result<>> speak(SpeechRequest request, std::function<void()> started) = 0;

    /// The voices that can be chosen. The first of a language speaks it until the user chooses one;
    /// none while there is no speech program.
    virtual Task<QList<VoiceInfo>> installed() = 0;

    static std::unique_ptr<SpeechVoice> ofSystem(Clock &clock);
};

} // namespace vebo
