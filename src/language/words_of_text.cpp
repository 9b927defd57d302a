/*
 * Compares the words of other texts with those of one text, split once in the constructor. Two
 * views of it are used: whole clauses, made anew from the text at each call, for what is wished,
 * asked or said, and single words for contain(), on which addedBy() and shareOf() rest. Nothing
 * changes after construction.
 */
#include "language/words_of_text.h"

#include <algorithm>

#include <QRegularExpression>

#include "language/text_normalizer.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"

namespace vebo {

static bool isEveryday(const QString &word) {
    return isOneOf(QStringView(word), V::everyday);
}

WordsOfText::WordsOfText(const QString &said)
    : said_(said)
    , words_(TextNormalizer::words(said)) {}

QList<Clause> WordsOfText::wishes() const {
    QList<Clause> wishes = Clause::of(said_);
    const bool isForAnswer = alsoAsk(); // "the dentist called, read me the mail"
    // A clause that asks is never a wish. When some clause asks, one that gives no order goes too
    // if its telling() has two or more entries; with one or none it stays.
    wishes.removeIf([&](const Clause &clause) {
        return clause.asks || (isForAnswer && !clause.orders() && clause.telling().size() > 1);
    });
    return wishes;
}

bool WordsOfText::onlyAsk() const {
    return wishes().isEmpty();
}

bool WordsOfText::alsoAsk() const {
    return std::ranges::any_of(Clause::of(said_), &Clause::asks);
}

bool WordsOfText::say(const QString &phrases) const {
    return std::ranges::any_of(Clause::of(said_),
                               [&](const Clause &clause) { return clause.says(phrases); });
}

bool WordsOfText::contain(const QString &word) const {
    return std::ranges::any_of(words_, [&](const QString &said) { return areAlike(said, word); });
}

QStringList WordsOfText::addedBy(const QString &text) const {
    QStringList words = TextNormalizer::words(text);
    words.removeIf([this](const QString &word) {
        // A word that is merely like one of the said words counts as known, since contain()
        // compares with areAlike(). Repeated words stay repeated in the result.
        return word.size() < 3 || isEveryday(word) || contain(word);
    });
    return words;
}

double WordsOfText::shareOf(const QString &text) const {
    // What a shell reads as more than a word
    static const QRegularExpression signs(R"([|&;<>$`\\~*])");
    // A single sign that was not said makes the share 0, however many words match, so hold() fails
    // as well.
    for (const auto &sign : signs.globalMatch(text))
        if (!said_.contains(sign.captured()))
            return 0;
    QStringList words = TextNormalizer::words(text);
    words.removeIf(isSmall);
    words.removeDuplicates(); // else what is said again and again outweighs the rest
    const auto own =
        std::ranges::count_if(words, [this](const QString &word) { return contain(word); });
    // With four different words left, three of them said, the share is 0.75. A text with nothing
    // but small words gives 0, not 1, so hold() is false for it.
    return words.isEmpty() ? 0 : double(own) / double(words.size());
}

} // namespace vebo
