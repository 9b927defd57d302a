#include "answers/conversation/overheard_words.h"

#include <QRegularExpression>
#include <QSet>

#include "language/text_normalizer.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"

namespace vebo {

static QSet<QString> wordSet(const QString &text) {
    const QStringList words = TextNormalizer::words(text);
    return {words.begin(), words.end()};
}

bool isSameSentence(const QString &one, const QString &other) {
    const QSet<QString> a = wordSet(one);
    const QSet<QString> b = wordSet(other);
    const qsizetype fewer = std::min(a.size(), b.size());
    return fewer > 0 && (a & b).size() * 5 >= fewer * 4;
}

bool isSameQuestion(const QString &one, const QString &other) {
    const QSet<QString> a = wordSet(one);
    const QSet<QString> b = wordSet(other);
    const auto counts = [](const QString &word) { return !isOneOf(word, V::everyday); };
    return isSameSentence(one, other) &&
           !(std::ranges::any_of(a - b, counts) && std::ranges::any_of(b - a, counts));
}

QStringList wordsWithVerb(const QString &text) {
    static const QRegularExpression verb(R"((?<!\p{L})(?:[èéÈÉ]|[eE]['’])(?!\p{L}))");
    return TextNormalizer::words(text.normalized(QString::NormalizationForm_C).replace(verb, "is"));
}

QString trimmedOf(const QString &text, QStringView characters) {
    const auto isKept = [characters](QChar c) { return !c.isSpace() && !characters.contains(c); };
    const auto first = std::ranges::find_if(text, isKept);
    const auto end = std::find_if(text.rbegin(), text.rend(), isKept).base();
    return first < end ? QString(first, end - first) : QString();
}

} // namespace vebo
