#pragma once

#include "answers/conversation/call_transcript.h"
#include "answers/conversation/question_joiner.h"
#include "answers/listening/stealth_heard.h"
#include "answers/live_answers.h"

namespace vebo {

/// Follows an overheard conversation, and has the questions in it answered.
class HeardLines {
public:
    HeardLines(Clock &clock, StealthTopic &topic, LiveAnswers &answers)
        : clock_(clock)
        , topic_(topic)
        , answers_(answers) {}

    std::optional<SpeakerOrigin>
    speakerOf(const StealthHeard &heard, StealthBand::Source listenedTo, VoiceVerdict voice) const {
        return transcript_.speakerOf(heard.source, heard.text, clock_.uptime(), listenedTo, voice);
    }

    /// `sourceName` is what the band calls the place from which it came.
    void hear(const StealthHeard &heard, SpeakerOrigin origin, const QString &sourceName);

    /// Words that the recognisers may expect next.
    QStringList vocabulary() const;

private:
    /// Nothing when there is nothing to answer.
    std::optional<LiveQuestion> questionIn(const QString &text, SpeakerOrigin origin);

    Clock &clock_;
    StealthTopic &topic_;
    LiveAnswers &answers_;
    CallTranscript transcript_;
    QuestionJoiner joiner_;
    DelayedCall pendingFragment_; ///< a question that waits for its second half
};

} // namespace vebo
