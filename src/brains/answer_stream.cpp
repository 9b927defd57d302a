#include "brains/answer_stream.h"

#include <QRegularExpression>

#include "brains/tools/written_calls.h"

namespace vebo {

QStringList AnswerStream::feed(const QString &piece) {
    return withWords(take(thinking_.feed(piece)));
}

QStringList AnswerStream::end() {
    QStringList sentences = take(thinking_.flush());
    sentences += splitter_.feed(speech_.end());
    sentences += splitter_.flush();
    return withWords(sentences);
}

QStringList AnswerStream::take(const QString &text) {
    text_ += text;
    return splitter_.feed(speech_.feed(text));
}

QStringList AnswerStream::withWords(QStringList sentences) {
    static const QRegularExpression word(R"([\p{L}\p{N}])");
    static const QRegularExpression callTag(R"(</?(?:tool|function)_?\w*>)");
    for (QString &sentence : sentences) {
        sentence.remove(callTag);
        // Nothing is spoken after words and their actions.
        const QString words = hasCall_ ? QString() : WrittenCalls::wordsBefore(sentence);
        hasCall_ = hasCall_ || words.size() < sentence.size();
        sentence = words.trimmed();
    }
    sentences = sentences.filter(word);
    for (const QString &sentence : std::as_const(sentences))
        spoken_ += (spoken_.isEmpty() ? "" : " ") + sentence;
    return sentences;
}

} // namespace vebo
