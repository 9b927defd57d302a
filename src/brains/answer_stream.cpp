/*
 * Turns an answer that arrives in pieces into sentences to speak. Each piece passes the thinking
 * filter, the speech filter and the splitter, while the text without thinking is collected. Call
 * feed() for each piece, then end() once.
 */
#include "brains/answer_stream.h"

#include <QRegularExpression>

#include "brains/tools/written_calls.h"

namespace vebo {

QStringList AnswerStream::feed(const QString &piece) {
    QStringList sentences = std::exchange(last_, {}) + withWords(take(thinking_.feed(piece)));
    // A rest in the splitter means that a further sentence has begun, so nothing needs holding
    // back.
    if (!sentences.isEmpty() && !splitter_.hasRest())
        last_ = {sentences.takeLast()};
    return give(sentences);
}

QStringList AnswerStream::end(bool hasCalls) {
    // Flushed in the order of the pipeline, so that each stage still gets the tail of the one
    // before.
    QStringList sentences = take(thinking_.flush());
    sentences += splitter_.feed(speech_.end());
    sentences += splitter_.flush();
    sentences = last_ + withWords(sentences);
    const WrittenCalls written = WrittenCalls::of(text_, read_);
    return hasCalls || written.hasLost || !written.calls.isEmpty() ? QStringList()
                                                                   : give(sentences);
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
        const QString words = hasCall_ ? QString() : WrittenCalls::wordsBefore(sentence, read_);
        // A shortened sentence held a call; later ones become empty and fall out at the filter
        // below.
        hasCall_ = hasCall_ || words.size() < sentence.size();
        sentence = words.trimmed();
    }
    return sentences.filter(word);
}

QStringList AnswerStream::give(const QStringList &sentences) {
    for (const QString &sentence : sentences)
        spoken_ += (spoken_.isEmpty() ? "" : " ") + sentence;
    return sentences;
}

} // namespace vebo
