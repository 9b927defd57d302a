#pragma once

#include <algorithm>

#include <QStringList>

namespace vebo {

/// Cuts an answer that arrives in pieces into sentences, so that the first one can be spoken while
/// the rest is still being written.
class SentenceSplitter {
public:
    /// The sentences that are complete now, oldest first.
    QStringList feed(const QString &text);

    /// What is left, or an empty text.
    QString flush();

    /// Whether a further sentence has begun.
    bool hasRest() const {
        return !std::ranges::all_of(buffer_, [](QChar sign) { return sign.isSpace(); });
    }

private:
    QString buffer_;
    qsizetype scanned_ = 0; ///< no sentence ends before here
};

/// The first sentences that have no more characters than that, or the beginning of the first one.
QString firstSentences(const QString &text, qsizetype most);

} // namespace vebo
