#pragma once

#include <functional>

#include <QVariantList>

#include "base/clock.h"
#include "base/error.h"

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

    /// One line for each voice: its name, its locale, "# " and a sentence to try it with.
    virtual Task<Result<QString>> listVoices() = 0;

    /// Which voice speaks a language unless the user chooses another: a language code followed by
    /// {"voiceId": …}, and so on.
    virtual QVariantList languageVoices() const = 0;

    static std::unique_ptr<SpeechVoice> ofSystem(Clock &clock);
};

} // namespace vebo
