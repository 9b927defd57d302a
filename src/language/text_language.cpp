#include "language/text_language.h"

#include <algorithm>

#include <QSet>

#include "language/text_normalizer.h"

namespace vebo {

std::optional<Language> languageOf(const QString &sentence) {
    // Words that stand in nearly every sentence of the one language and in none of the other.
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
    const QStringList words = TextNormalizer::words(sentence);
    const auto count = [&](const QSet<QString> &known) {
        return std::ranges::count_if(words,
                                     [&](const QString &word) { return known.contains(word); });
    };
    const auto difference = count(italian) - count(english);
    if (difference == 0)
        return std::nullopt;
    return difference > 0 ? Language::italian : Language::english;
}

} // namespace vebo
