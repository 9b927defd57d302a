#pragma once

#include "answers/conversation/overheard_words.h"
#include "base/clock.h"
#include "base/text.h"
#include "model/notch/stealth_band.h"
#include "model/values/voice_verdict.h"

namespace vebo {

/// What was said in the last four minutes, and by whom.
class CallTranscript {
public:
    struct Line {
        SpeakerOrigin origin;
        QString text;
        milliseconds at;
    };

    /// Nothing for a sentence that is to be dropped: Vebo's own, or the call's echo in the room.
    /// `listenedTo` is the source that is being listened to now.
    std::optional<SpeakerOrigin> speakerOf(StealthBand::Source source, const QString &text,
                                           milliseconds now, StealthBand::Source listenedTo,
                                           VoiceVerdict voice) const;

    /// A sentence that has just been heard, from the call or through the microphone, stays one
    /// line.
    void add(SpeakerOrigin origin, const QString &text, milliseconds now);

    QList<Line> recent(milliseconds now) const;
    /// For a prompt.
    QString rendered(milliseconds now, Language language) const;
    /// Its names and acronyms, each once, as hints for a recogniser.
    QStringList terms(milliseconds now) const;

private:
    QList<Line> lines_; ///< the oldest first
};

} // namespace vebo
