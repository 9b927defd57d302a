#include "brains/answer_stream.h"

#include <QRegularExpression>

#include "brains/tools/written_calls.h"

namespace vebo {

QStringList AnswerStream::feed(const QString &piece) {
    return withWords(take(thinking_.feed(piece)));
}

QStringList AnswerStream::end() {
    QStringList sentences = take(thinking_.flush());
    sentences.append(splitter_.flush());
    return withWords(sentences);
}

QStringList AnswerStream::take(const QString &text) {
    text_ += text;
    return splitter_.feed(speech_.feed(text));
}

QStringList AnswerStream::withWords(QStringList sentences) {
    static const QRegularExpression word(
        R"(\A[^|].*[\p{L}\p{N}]|\A[\p{L}\p{N}])", // no row of a table
        QRegularExpression::DotMatchesEverythingOption);
    static const QRegularExpression callTag(R"(</?(?:tool|function)_?\w*>)");
    for (QString &sentence : sentences) {
        sentence.remove(callTag);
        // Nothing is spoken after words and their actions.
        const QString words = hasCall_ ? QString() : WrittenCalls::wordsBefore(sentence);
        hasCall_ = hasCall_ || words.size() < sentence.size();
        sentence = words.trimmed();
    }
    sentences = sentences.filter(word);
    hasGivenSentences_ = hasGivenSentences_ || !sentences.isEmpty();
    return sentences;
}

} // namespace vebo
