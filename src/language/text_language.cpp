/*
 * Tells a sentence's language by counting how many of its normalized words stand in the small-word
 * list of Italian and of English.
 */
#include "language/text_language.h"

#include <algorithm>

#include "language/text_normalizer.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"

namespace vebo {

static qsizetype count(const QStringList &words, Language language) {
    // The cast gives both branches one type. Whatever isn't Italian is counted as English.
    const V::Phrases known =
        language == Language::italian ? V::Phrases(V::onlyItalian) : V::onlyEnglish;
    return std::ranges::count_if(
        words, [&](const QString &word) { return isOneOf(QStringView(word), known); });
}

std::optional<Language> languageOf(const QString &sentence) {
    const QStringList words = TextNormalizer::words(sentence);
    const auto difference = count(words, Language::italian) - count(words, Language::english);
    // An empty sentence ends here too, with 0 against 0.
    if (difference == 0)
        return std::nullopt;
    return difference > 0 ? Language::italian : Language::english;
}

double shareOfSmallWords(const QString &sentence, Language language) {
    const QStringList words = TextNormalizer::words(sentence);
    // Without the check an empty sentence would divide 0 by 0.
    return words.isEmpty() ? 0 : double(count(words, language)) / double(words.size());
}

} // namespace vebo
