#pragma once

#include "brains/tool_brain.h"

namespace vebo {

/// What has been heard of an answer. Whoever cuts it short may want to hear the rest after all: so
/// that much is kept then.
class HeardAnswer {
public:
    using Keep = std::function<void(const QString &heard)>;

    HeardAnswer(SentenceHandler onSentence, Keep keep)
        : onSentence_(std::move(onSentence))
        , keep_(std::move(keep)) {}
    ~HeardAnswer() {
        if (keep_ && !sentences_.isEmpty())
            keep_(sentences_.join(' '));
    }
    Q_DISABLE_COPY_MOVE(HeardAnswer)

    SentenceHandler listener() {
        return [this](const QString &sentence) {
            sentences_ += sentence;
            onSentence_(sentence);
        };
    }
    /// It has come to its end, or there is none.
    void end() { keep_ = nullptr; }

private:
    SentenceHandler onSentence_;
    Keep keep_;
    QStringList sentences_;
};

} // namespace vebo
