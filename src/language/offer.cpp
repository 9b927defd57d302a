#include "language/offer.h"

#include <QRegularExpression>

#include "language/sentence_splitter.h"

namespace vebo {

static QRegularExpressionMatch offerIn(const QString &sentence) {
    static const QRegularExpression form(
        R"(\b(?:(?:shall|should|may|can|could) i|i (?:can|could)|(?:want|like) me to|)"
        R"(if you(?:['’]d)? (?:like|want)|vuoi che(?: io)?|devo|posso|potrei|se (?:ti va|vuoi))\b)"
        R"((?!['’]t)([^?]*))",
        QRegularExpression::CaseInsensitiveOption);
    return form.match(sentence);
}

QString Offer::lastIn(const QString &answer) {
    static const QRegularExpression denial(R"(\bnon\b|\bnot\b|n['’]t\b)",
                                           QRegularExpression::CaseInsensitiveOption);
    SentenceSplitter splitter;
    const QStringList sentences = splitter.feed(answer) + QStringList(splitter.flush());
    const QString end =
        sentences.last().isEmpty() ? sentences.value(sentences.size() - 2) : sentences.last();
    if (end.trimmed().endsWith('?'))
        return end.trimmed();
    QString last;
    for (const QString &sentence : sentences)
        if (offerIn(sentence).hasMatch() && !sentence.contains(denial))
            last = sentence.trimmed();
    return last;
}

QString Offer::proposalIn(const QString &answer) {
    static const QRegularExpression word(R"(\w)");
    const QString sentence = lastIn(answer);
    const auto match = offerIn(sentence);
    return match.captured(1).contains(word)
               ? match.captured(1).trimmed()
               : sentence.first(match.hasMatch() ? match.capturedStart() : sentence.size())
                     .section('?', 0, 0);
}

} // namespace vebo
