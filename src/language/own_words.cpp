#include "language/own_words.h"

#include <algorithm>

#include <QRegularExpression>

#include "language/screen_request.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/guide.h"
#include "language/words.h"

namespace vebo {

namespace {

constexpr V::Phrase beginsOfQuestions[] = {
    "che",        "chi",       "come",    "cos",       "cosa",     "dov",        "dove",
    "perche",     "qual",      "quale",   "quali",     "quando",   "quanta",     "quante",
    "quanti",     "quanto",    "dimmi",   "parlami",   "spiega",   "spiegami",   "racconta",
    "raccontami", "are",       "did",     "does",      "how",      "is",         "was",
    "what",       "when",      "where",   "which",     "who",      "whose",      "why",
    "describe",   "explain",   "tell me", "tell us",   "do you",   "read",       "translate",
    "summarise",  "summarize", "rewrite", "proofread", "compare",  "repeat",     "say",
    "traduci",    "traducimi", "leggi",   "leggimi",   "riassumi", "riassumimi", "riscrivi",
    "correggi",   "confronta", "ripeti"};

bool isSmall(const QString &word) {
    return isOneOf(QStringView(word), V::linking);
}

bool isEveryday(const QString &word) {
    return isOneOf(QStringView(word), V::everyday);
}

/// Whether a further part of a question is an order: "…, and fix it". "… and build scripts" isn't.
bool isOrder(const QString &part, const Words &words) {
    constexpr V::Phrase toAgents[] = {"ask", "tell", "have", "use", "quit", "chiedi", "usa"};
    return ScreenRequest::kind(part) == ScreenRequest::Kind::act || isOneOf(words[0], toAgents) ||
           (isOneOf(words[0], V::otherOrders) && words.count() > 1 &&
            isOneOf(words[1], V::everyday));
}

/// "opening" and "opens" are one word, and so are "owl" and "owls"; "account" and "accordion"
/// aren't, nor are "4711" and "47112".
bool areAlike(const QString &one, const QString &other) {
    if (std::ranges::any_of(one + other, [](QChar character) { return character.isDigit(); }))
        return one == other;
    const qsizetype shorter = std::min(one.size(), other.size());
    const qsizetype longer = std::max(one.size(), other.size());
    const auto same = std::ranges::mismatch(one, other).in1 - one.begin();
    return same == longer || (same == shorter && same > 2 && longer == same + 1) ||
           (same > 3 && same >= shorter - 2 && longer - same < 4);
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

bool OwnWords::onlyAsk() const {
    static const QRegularExpression endOfSentence(R"([.;:!](?=\s|$)|\n)");
    static const QRegularExpression between(R"([,?]|\b(?:and|then|e|poi)\b)");
    return std::ranges::all_of(said_.split(endOfSentence), [](const QString &sentence) {
        bool isQuestion = false;
        return std::ranges::all_of(sentence.split(between), [&](const QString &part) {
            const Request request(part);
            const Words words = request.wish(V::joints);
            if (words.prefix(beginsOfQuestions) > 0)
                isQuestion = true;
            else if (words && isQuestion)
                return !isOrder(part, words);
            return !words || isQuestion;
        });
    });
}

bool OwnWords::say(const char *phrases) const {
    return std::ranges::any_of(QString(phrases).split(", "), [this](const QString &phrase) {
        const QStringList words = phrase.split(' ');
        for (qsizetype begin = 0; begin + words.size() <= words_.size(); ++begin)
            if (std::ranges::equal(words, words_.sliced(begin, words.size()), areAlike))
                return true;
        return false;
    });
}

bool OwnWords::contain(const QString &word) const {
    return std::ranges::any_of(words_, [&](const QString &said) { return areAlike(said, word); });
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
