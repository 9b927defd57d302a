#pragma once

#include <QList>
#include <QString>

namespace vebo {

/// Reads a live answer while it is being written: lines with the topic and the question as the
/// model has understood it, then the answer; or only "SKIP". It holds text back only while that may
/// still become one of those lines.
class LiveAnswerParser {
public:
    struct Event {
        enum class Kind { topic, question, answer, skip };
        Kind kind;
        QString text = {};
    };

    QList<Event> feed(const QString &piece);
    /// At the end of the stream.
    QList<Event> finish();

private:
    enum class State { inHeaders, inAnswer, skipped };

    QList<Event> drain();

    State state_ = State::inHeaders;
    QString buffer_;
    bool hasEnded_ = false;
};

} // namespace vebo
