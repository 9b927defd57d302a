/*
 * Measures how much of a text stems from the user's own request. The request is split into words
 * once, on construction, and each check splits its text the same way before comparing. A name
 * needs one exact word in common, while longer texts get a share that rests on the looser match of
 * contain.
 */
#include "assistant/turns/own_words.h"

#include <algorithm>

#include <QRegularExpression>

#include "language/text_normalizer.h"

namespace vebo {

namespace {

/// They change little in what is meant, and brains put them in and leave them out.
const QStringList smallWords{
    "il",  "lo",   "la",   "i",   "gli", "le",    "l",   "un",  "una", "di", "del", "della",
    "a",   "al",   "da",   "in",  "nel", "nella", "su",  "per", "e",   "ed", "che", "utente",
    "ha",  "si",   "mio",  "mia", "suo", "sua",   "the", "an",  "of",  "to", "on",  "for",
    "and", "that", "with", "is",  "has", "user",  "s",   "my",  "his", "her"};

} // namespace

OwnWords::OwnWords(const QString &said)
    : said_(said)
    , words_(TextNormalizer::words(said)) {}

bool OwnWords::name(const QString &name) const {
    return std::ranges::any_of(TextNormalizer::words(name), [this](const QString &word) {
        return word.size() > 2 && words_.contains(word);
    });
}

/// "test" is also said by "tests".
bool OwnWords::contain(const QString &word) const {
    // "tests" and "test" match: the shorter has four letters and the lengths differ by one. "cars"
    // and "car" don't, as the shorter must have more than three.
    return std::ranges::any_of(words_, [&](const QString &said) {
        const qsizetype shorter = std::min(said.size(), word.size());
        return said == word || (shorter > 3 && std::abs(said.size() - word.size()) < 3 &&
                                said.left(shorter) == word.left(shorter));
    });
}

double OwnWords::shareOf(const QString &text) const {
    // What a shell reads as more than a word
    static const QRegularExpression signs(R"([|&;<>$`\\~*])");
    // One sign the user didn't write outweighs all the words in common.
    for (const auto &sign : signs.globalMatch(text))
        if (!said_.contains(sign.captured()))
            return 0;
    QStringList words = TextNormalizer::words(text);
    // With "run my test" said, "run the tests" leaves run and tests, both found, so the share is
    // 1.
    words.removeIf([](const QString &word) { return smallWords.contains(word); });
    const auto own =
        std::ranges::count_if(words, [this](const QString &word) { return contain(word); });
    // A text of nothing but small words scores 0, which also avoids dividing by zero.
    return words.isEmpty() ? 0 : double(own) / double(words.size());
}

} // namespace vebo
