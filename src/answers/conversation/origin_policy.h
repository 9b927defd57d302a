#pragma once

#include "answers/conversation/overheard_words.h"
#include "base/clock.h"
#include "model/notch/stealth_band.h"
#include "model/values/voice_verdict.h"

namespace vebo {

/// Says who has spoken a sentence. What the user says is context, and never answered.
class OriginPolicy {
public:
    /// Nothing for a sentence that is to be dropped: Vebo's own, or the call's echo in the room.
    /// `listenedTo` is the source that is being listened to now.
    std::optional<SpeakerOrigin> decide(StealthBand::Source source, const QString &text,
                                        milliseconds now, StealthBand::Source listenedTo,
                                        VoiceVerdict voice);

private:
    struct Sentence {
        QString text;
        milliseconds at;
    };
    QList<Sentence> recentCall_;
};

} // namespace vebo
