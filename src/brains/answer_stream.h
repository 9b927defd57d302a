#pragma once

#include "brains/thinking_filter.h"
#include "language/sentence_splitter.h"
#include "language/speech_filter.h"

namespace vebo {

/// A model's answer while it is being written: the sentences to speak, and the text to keep.
class AnswerStream {
public:
    /// No answer within its budget is longer, in characters. A model that writes on has lost its
    /// way.
    static constexpr qsizetype longest(int maxTokens) { return qsizetype(maxTokens) * 32; }

    /// The sentences that are complete now.
    QStringList feed(const QString &piece);
    /// The remaining ones, once the answer has ended.
    QStringList end();

    /// All that was written, but for the model's thinking.
    const QString &text() const { return text_; }
    /// The sentences that were given so far.
    const QString &spoken() const { return spoken_; }

private:
    QStringList take(const QString &text);
    QStringList withWords(QStringList sentences);

    ThinkingFilter thinking_;
    SpeechFilter speech_;
    SentenceSplitter splitter_;
    QString text_;
    QString spoken_;
    bool hasCall_ = false; ///< of a tool, in words
};

} // namespace vebo
