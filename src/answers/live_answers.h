#pragma once

#include "answers/conversation/stealth_topic.h"
#include "answers/live_answer_parser.h"
#include "answers/stealth_host.h"

namespace vebo {

/// Has the local model answer overheard questions in the band, one at a time, and remembers what it
/// has written.
class LiveAnswers {
public:
    LiveAnswers(Clock &clock, StealthHost &host, StealthTopic &topic)
        : clock_(clock)
        , host_(host)
        , topic_(topic) {}

    /// The band holds the question. When the model is to judge whether it is one, the band shows
    /// only with the first word of an answer.
    void answer(const StealthBand &band, const LiveQuestion &question);
    void cancel() { answering_.stop(); }
    bool isAnswering() const { return answering_.isRunning(); }

    /// The same is not answered twice within 20 seconds.
    void noteQuestion(const QString &question);
    bool isRepeat(const QString &question) const;

    struct Answered {
        StealthBand band;
        LiveQuestion question;
    };
    const std::optional<Answered> &lastAnswered() const { return lastAnswered_; }

private:
    /// An answer that is being written.
    struct Draft {
        StealthBand band;
        bool isShown = false;
        bool isSkipped = false;
    };

    Task<> write(StealthBand band, LiveQuestion question);
    void apply(const QList<LiveAnswerParser::Event> &events, Draft &draft);
    bool isOnShow(const StealthBand &band) const;
    void update(const StealthBand &band);
    void remember(const StealthBand &band, LiveQuestion question);

    Clock &clock_;
    StealthHost &host_;
    StealthTopic &topic_;
    QString lastQuestion_;
    milliseconds lastQuestionAt_{};
    QList<LiveQuestion::Answered> recent_;
    std::optional<Answered> lastAnswered_;
    TaskSlot answering_;
};

} // namespace vebo
