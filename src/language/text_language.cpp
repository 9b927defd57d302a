#include "language/text_language.h"

#include <algorithm>

#include <QSet>

#include "language/text_normalizer.h"

namespace vebo {

namespace {

/// Words that stand in nearly every sentence of the one language and in none of the other.
const QSet<QString> &smallWords(Language language) {
    static const QSet<QString> italian{
        "di",     "il",    "la",     "lo",   "gli",  "le",   "un",     "una",    "che",  "chi",
        "cosa",   "quale", "quali",  "con",  "per",  "del",  "della",  "dei",    "nel",  "nella",
        "sul",    "sulla", "al",     "alla", "non",  "e",    "o",      "si",     "ti",   "mi",
        "vuoi",   "devo",  "posso",  "puoi", "sono", "hai",  "questo", "questa", "dove", "come",
        "quando", "su",    "lavoro", "sei",  "ha",   "dimmi"};
    static const QSet<QString> english{
        "the",  "a",     "an",    "of",   "to",   "and",    "or",   "is",   "are",    "do",
        "does", "did",   "which", "what", "who",  "where",  "when", "how",  "should", "would",
        "can",  "could", "you",   "your", "i",    "my",     "it",   "this", "that",   "these",
        "with", "for",   "on",    "have", "want", "please", "be",   "not",  "from",   "tell"};
    return language == Language::italian ? italian : english;
}

qsizetype count(const QStringList &words, Language language) {
    const QSet<QString> &known = smallWords(language);
    return std::ranges::count_if(words, [&](const QString &word) { return known.contains(word); });
}

} // namespace

std::optional<Language> languageOf(const QString &sentence) {
    const QStringList words = TextNormalizer::words(sentence);
    const auto difference = count(words, Language::italian) - count(words, Language::english);
    if (difference == 0)
        return std::nullopt;
    return difference > 0 ? Language::italian : Language::english;
}

double shareOfSmallWords(const QString &sentence, Language language) {
    const QStringList words = TextNormalizer::words(sentence);
    return words.isEmpty() ? 0 : double(count(words, language)) / double(words.size());
}

} // namespace vebo
