#include "language/own_words.h"

#include <algorithm>

#include <QRegularExpression>

#include "language/clause.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"

namespace vebo {

namespace {

bool isEveryday(const QString &word) {
    return isOneOf(QStringView(word), V::everyday);
}

} // namespace

OwnWords::OwnWords(const QString &said)
    : said_(said)
    , words_(TextNormalizer::words(said)) {}

bool OwnWords::name(const QString &name) const {
    return std::ranges::any_of(TextNormalizer::words(name), [this](const QString &word) {
        return word.size() > 2 && words_.contains(word);
    });
}

/// The single words of "stop, call off".
static QStringList wordsOf(const char *phrases) {
    return QString(phrases).remove(',').split(' ', Qt::SkipEmptyParts);
}

QStringList OwnWords::wanted(const char *verbs) const {
    QStringList wanted;
    for (const Clause &clause : Clause::of(said_))
        if (!*verbs || OwnWords(clause.text).say(verbs))
            wanted += clause.thing(wordsOf(verbs));
    return wanted;
}

bool OwnWords::want(const QString &thing, const char *verbs, double share) const {
    QStringList names = TextNormalizer::words(thing);
    names.removeIf(isSmall);
    return std::ranges::any_of(Clause::of(said_), [&](const Clause &clause) {
        const OwnWords own(clause.text);
        return own.shareOf(thing) >= share && (!*verbs || own.say(verbs)) &&
               clause.isAbout(names, wordsOf(verbs));
    });
}

bool OwnWords::wantOneOf(const char *things, const char *verbs) const {
    return std::ranges::any_of(Clause::of(said_), [&](const Clause &clause) {
        return (!*verbs || OwnWords(clause.text).say(verbs)) &&
               clause.isAbout(QString(things).split(", "), wordsOf(verbs));
    });
}

bool OwnWords::onlyAsk() const {
    return Clause::of(said_).isEmpty();
}

bool OwnWords::order() const {
    return std::ranges::any_of(Clause::of(said_), &Clause::orders);
}

bool OwnWords::alsoAsk() const {
    static const QRegularExpression between(R"([.;:!,?\n]|\b(?:and|then|e|poi)\b)");
    return std::ranges::any_of(said_.split(between), asksForWords);
}

bool OwnWords::say(const char *phrases) const {
    return std::ranges::any_of(QString(phrases).split(", "), [this](const QString &phrase) {
        static const QStringList denying{"mai", "non", "never", "not", "t"};
        const QStringList words = phrase.split(' ');
        for (qsizetype begin = 0; begin + words.size() <= words_.size(); ++begin)
            if (standsAt(words, words_, begin) && !denying.contains(words_.value(begin - 1)))
                return true;
        return false;
    });
}

bool OwnWords::contain(const QString &word) const {
    return std::ranges::any_of(words_, [&](const QString &said) { return areAlike(said, word); });
}

QStringList OwnWords::addedBy(const QString &text) const {
    QStringList words = TextNormalizer::words(text);
    words.removeIf([this](const QString &word) {
        return word.size() < 3 || isEveryday(word) || contain(word);
    });
    return words;
}

double OwnWords::shareOf(const QString &text) const {
    // What a shell reads as more than a word
    static const QRegularExpression signs(R"([|&;<>$`\\~*])");
    for (const auto &sign : signs.globalMatch(text))
        if (!said_.contains(sign.captured()))
            return 0;
    QStringList words = TextNormalizer::words(text);
    words.removeIf(isSmall);
    words.removeDuplicates(); // else what is said again and again outweighs the rest
    const auto own =
        std::ranges::count_if(words, [this](const QString &word) { return contain(word); });
    return words.isEmpty() ? 0 : double(own) / double(words.size());
}

bool OwnWords::cover(const QString &text, int mostOthers) const {
    static const QRegularExpression yearOrPage(R"(^(20[23]\d|\d)$)");
    constexpr int mostNumbers = 1; // more of them could be a secret
    constexpr qsizetype longEnough = 5;
    const QString said = TextNormalizer::compact(said_); // "stack overflow"
    int numbers = 0, others = 0;
    return std::ranges::all_of(
        TextNormalizer::words(QString(text).replace('.', ' ')), [&](const QString &word) {
            return isEveryday(word) || contain(word) ||
                   (word.size() >= longEnough && said.contains(word)) ||
                   (yearOrPage.match(word).hasMatch() && ++numbers <= mostNumbers) ||
                   (std::ranges::all_of(word, [](QChar letter) { return letter.isLetter(); }) &&
                    ++others <= mostOthers);
        });
}

} // namespace vebo
