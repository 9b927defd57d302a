#include "language/own_words.h"

#include <algorithm>
#include <functional>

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

QList<OwnWords> OwnWords::clauses() const {
    static const QRegularExpression endOfSentence(R"([.;!](?=\s|$)|\n)");
    static const QRegularExpression between(R"([,?]|:(?=\s|$)|\b(?:and|then|e|poi)\b)");
    QList<OwnWords> clauses;
    for (const QString &sentence : said_.split(endOfSentence)) {
        bool isQuestion = false;
        for (const QString &part : sentence.split(between)) {
            const Request request(part);
            const Words words = request.wish(V::joints);
            if (words.prefix(beginsOfQuestions) > 0)
                isQuestion = true;
            else if (words && (!isQuestion || isOrder(part, words)))
                clauses += OwnWords(words.written());
        }
    }
    return clauses;
}

/// The place of the first word that tells what a clause is about.
static qsizetype aboutOf(const QStringList &clause, const char *verbs) {
    // Whatever is done with a thing, and who does it
    constexpr auto handling =
        "accendi, anticipa, apri, avvia, cambia, completa, esegui, lancia, metti, mostra, porta, "
        "posticipa, prendi, rimanda, rinvia, segna, sposta, spunta, usa, vai, abbiamo, ho, io, "
        "non, "
        "bring, change, get, go, launch, make, mark, move, open, postpone, push, put, reschedule, "
        "run, set, shift, show, start, switch, take, tick, turn, use, visit, "
        "all, am, are, at, back, d, done, down, fammi, from, having, i, it, its, just, last, "
        "latest, let, "
        "look, like, m, me, need, newest, not, off, out, re, see, serve, t, this, ultimo, up, ve, "
        "vedere, "
        "want, was, we, what, won, your";
    const QStringList before =
        QString(handling).split(", ") + QString(verbs).remove(',').split(' ', Qt::SkipEmptyParts);
    qsizetype place = 0;
    const auto tellsLittle = [&](const QString &word) {
        return isSmall(word) ||
               (place > 0 && QStringList{"ve", "ho", "abbiamo"}.contains(clause[place - 1])) ||
               std::ranges::any_of(before, std::bind_front(areAlike, word));
    };
    while (place < clause.size() && tellsLittle(clause[place]))
        ++place;
    return place;
}

static bool standsAt(const QStringList &phrase, const QStringList &words, qsizetype place) {
    return std::ranges::equal(phrase, words.mid(place, phrase.size()), areAlike);
}

QStringList OwnWords::wanted(const char *verbs) const {
    QStringList wanted;
    for (const OwnWords &clause : clauses())
        if (!*verbs || clause.say(verbs))
            wanted += clause.words_.mid(aboutOf(clause.words_, verbs), 2).join(' ');
    return wanted;
}

bool OwnWords::want(const QString &thing, const char *verbs, double share) const {
    QStringList names = TextNormalizer::words(thing);
    names.removeIf(isSmall);
    return std::ranges::any_of(clauses(), [&](const OwnWords &clause) {
        return clause.shareOf(thing) >= share && clause.wantOneOf(names.join(", "), verbs);
    });
}

bool OwnWords::wantOneOf(const QString &things, const char *verbs) const {
    return std::ranges::any_of(clauses(), [&](const OwnWords &clause) {
        const qsizetype last = aboutOf(clause.words_, verbs);
        return (!*verbs || clause.say(verbs)) &&
               std::ranges::any_of(things.split(", "), [&](const QString &thing) {
                   for (qsizetype place = 0; place <= last; ++place)
                       if (standsAt(thing.split(' '), clause.words_, place))
                           return true;
                   return false;
               });
    });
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
