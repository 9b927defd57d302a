#pragma once

#include "brains/thinking_filter.h"
#include "language/sentence_splitter.h"
#include "language/speech_filter.h"

namespace vebo {

/// A model's answer while it is being written: the sentences to speak, and the text to keep.
class AnswerStream {
public:
    /// `read`: what the model has before it, and may quote.
    explicit AnswerStream(QString read = {})
        : read_(std::move(read)) {}

    /// No answer within its budget is longer, in characters. A model that writes on has lost its
    /// way.
    static constexpr qsizetype longest(int maxTokens) { return qsizetype(maxTokens) * 32; }

    /// The sentences that are complete, once a further one has begun: what stands just before a
    /// call may guess what that will find out, and isn't for the user.
    QStringList feed(const QString &piece);
    /// The remaining ones, once the answer has ended. `hasCalls`: also beside its text.
    QStringList end(bool hasCalls = false);

    /// All that was written, but for the model's thinking.
    const QString &text() const { return text_; }
    /// The sentences that were given so far.
    const QString &spoken() const { return spoken_; }

private:
    QStringList take(const QString &text);
    QStringList withWords(QStringList sentences);
    QStringList give(const QStringList &sentences);

    QString read_;
    ThinkingFilter thinking_;
    SpeechFilter speech_;
    SentenceSplitter splitter_;
    QString text_;
    QStringList last_; ///< the latest sentence, until more follows
    QString spoken_;
    bool hasCall_ = false; ///< of a tool, in words
};

} // namespace vebo
