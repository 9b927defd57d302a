#include "language/sentence_splitter.h"

#include "base/characters.h"

namespace vebo {

static bool isNumber(QStringView text) {
    const QStringView number = text.trimmed();
    return !number.isEmpty() &&
           std::ranges::all_of(number, [](QChar character) { return character.isDigit(); });
}

QStringList SentenceSplitter::feed(const QString &text) {
    buffer_ += text;
    QStringList sentences;
    qsizetype start = 0;
    for (; scanned_ < buffer_.size(); ++scanned_) {
        const QChar character = buffer_[scanned_];
        if (character == u'\n') {
            // People see the two characters of a Windows line break as one, which ends nothing.
            if (scanned_ > 0 && buffer_[scanned_ - 1] == u'\r')
                continue;
        } else if (QStringView(u".!?…").contains(character)) {
            if (scanned_ + 1 == buffer_.size())
                break; // "3." may still become "3.5"
            if (!buffer_[scanned_ + 1].isSpace())
                continue;
            if (isNumber(QStringView(buffer_).sliced(start, scanned_ - start)))
                continue; // of a list
        } else {
            continue;
        }
        const QString sentence = buffer_.sliced(start, scanned_ + 1 - start).trimmed();
        if (!sentence.isEmpty())
            sentences.append(sentence);
        start = scanned_ + 1;
    }
    buffer_.remove(0, start);
    scanned_ -= start;
    return sentences;
}

QString SentenceSplitter::flush() {
    scanned_ = 0;
    return std::exchange(buffer_, {}).trimmed();
}

QString firstSentences(const QString &text, qsizetype most) {
    SentenceSplitter splitter;
    QStringList taken;
    for (const QString &sentence : splitter.feed(text) + QStringList(splitter.flush())) {
        if (characterCount((taken + QStringList(sentence)).join(' ')) > most)
            break;
        taken.append(sentence);
    }
    return taken.isEmpty() ? shortened(text.simplified(), most) : taken.join(' ').trimmed();
}

} // namespace vebo
