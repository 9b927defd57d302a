#include "language/clause.h"

#include <algorithm>
#include <functional>

#include <QRegularExpression>

#include "language/screen_request.h"
#include "language/text_normalizer.h"
#include "language/text_request.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/guide.h"
#include "language/words.h"

namespace vebo {

namespace {

// clang-format off

/// Whoever begins so wants to hear or to read something.
constexpr V::Phrase askingForWords[] = {
    "c e", "che", "chi", "ci sono", "come", "cos", "cosa", "dov", "dove", "e vero", "perche", "qual",
    "quale", "quali", "quando", "quanta", "quante", "quanti", "quanto", "sai",
    "confronta", "consigliami", "continua", "correggi", "descrivi", "dimmi", "dirmi", "elenca", "leggi",
    "parlami", "racconta", "riassumi", "ricordami chi", "ricordami come", "ricordami cosa", "ripeti",
    "riscrivi", "spiega", "suggerisci", "ti parli", "ti racconti", "ti spieghi", "traduci", "vai avanti",
    "are", "did", "do i", "do you", "does", "how", "is", "should", "was", "were", "what", "when", "where",
    "which", "who", "whose", "why",
    "compare", "continue", "define", "describe", "explain", "find out", "go on", "keep going", "proofread",
    "read", "recommend", "remind me how", "remind me what", "remind me who", "repeat", "rewrite", "say",
    "spell", "suggest", "summarise", "summarize", "talk about", "tell me", "tell us", "tell you", "translate",
};

// clang-format on

/// Whatever is done with a thing, and who does it
constexpr V::Phrase handling[] = {
    "abbiamo",   "accendi", "anticipa", "apri",       "avvia", "cambia", "completa", "esegui",
    "fammi",     "ho",      "io",       "lancia",     "metti", "mostra", "non",      "porta",
    "posticipa", "prendi",  "rimanda",  "rinvia",     "segna", "serve",  "sposta",   "spunta",
    "ultimo",    "usa",     "vai",      "vedere",     "all",   "am",     "are",      "at",
    "back",      "bring",   "change",   "d",          "done",  "down",   "from",     "get",
    "go",        "having",  "i",        "it",         "its",   "just",   "last",     "latest",
    "launch",    "let",     "like",     "look",       "m",     "make",   "mark",     "me",
    "move",      "need",    "newest",   "not",        "off",   "open",   "out",      "postpone",
    "push",      "put",     "re",       "reschedule", "run",   "see",    "set",      "shift",
    "show",      "start",   "switch",   "t",          "take",  "this",   "tick",     "turn",
    "pop",       "up",      "use",      "ve",         "visit", "want",   "was",      "we",
    "what",      "won",     "your"};

/// By its verb
bool isKnownOrder(const QString &part, const Words &words) {
    constexpr V::Phrase toAgents[] = {"ask", "tell", "have", "use", "quit", "chiedi", "usa"};
    return ScreenRequest::kind(part) == ScreenRequest::Kind::act || isOneOf(words[0], toAgents);
}

/// Whether a further part of a question is an order: "…, and fix it". "… and build scripts" isn't.
bool isOrder(const QString &part, const Words &words) {
    return isKnownOrder(part, words) || (isOneOf(words[0], V::otherOrders) && words.count() > 1 &&
                                         isOneOf(words[1], V::everyday));
}

} // namespace

bool areAlike(const QString &one, const QString &other) {
    if (std::ranges::any_of(one + other, [](QChar character) { return character.isDigit(); }))
        return one == other;
    const qsizetype shorter = std::min(one.size(), other.size());
    const qsizetype longer = std::max(one.size(), other.size());
    const auto same = std::ranges::mismatch(one, other).in1 - one.begin();
    return same == longer || (same == shorter && same > 2 && longer == same + 1) ||
           (same > 3 && same >= shorter - 2 && longer - same < 4);
}

bool standsAt(const QStringList &phrase, const QStringList &words, qsizetype place) {
    return std::ranges::equal(phrase, words.mid(place, phrase.size()), areAlike);
}

bool isSmall(const QString &word) {
    return isOneOf(QStringView(word), V::linking);
}

/// "Spiegami la relatività", "(puoi) spiegarmi la relatività"
bool asksForWords(const QString &part) {
    const Request request(part);
    const Words words = request.wish(V::joints);
    const QString first = words.first(1).normalized();
    return words.prefix(askingForWords) > 0 || TextRequest::asksForText(part) ||
           std::ranges::any_of(askingForWords, [&](V::Phrase one) {
               return one.size() > 4 && !one.contains(' ') &&
                      areAlike(first, QString::fromLatin1(one));
           });
}

Clause::Clause(const QString &said)
    : text(said)
    , words(TextNormalizer::words(said)) {}

QList<Clause> Clause::of(const QString &request) {
    static const QRegularExpression endOfSentence(R"([.;!](?=\s|$)|\n)");
    static const QRegularExpression between(R"([,?]|:(?=\s|$)|\b(?:and|then|e|poi)\b)");
    QList<Clause> clauses;
    for (const QString &sentence : request.split(endOfSentence)) {
        bool isQuestion = false;
        for (const QString &part : sentence.split(between)) {
            const Request read(part);
            const Words wish = read.wish(V::joints);
            if (asksForWords(part))
                isQuestion = true;
            else if (wish && (!isQuestion || isOrder(part, wish)))
                clauses += Clause(wish.written());
        }
    }
    return clauses;
}

bool Clause::orders() const {
    const Request read(text);
    return read.words() && isKnownOrder(text, read.words());
}

qsizetype Clause::placeOfThing(const QStringList &verbs) const {
    static const QStringList helping{"ve", "ho", "abbiamo"}; // "I've paid the rent"
    qsizetype place = 0;
    const auto isAny = [&](const auto &known) {
        return std::ranges::any_of(known, std::bind_front(areAlike, words[place]));
    };
    static const QStringList usual = [] {
        QStringList all;
        for (const V::Phrase one : handling)
            all += QString::fromUtf8(one.data(), qsizetype(one.size()));
        return all;
    }();
    while (place < words.size() && (isSmall(words[place]) || isAny(usual) || isAny(verbs) ||
                                    (place > 0 && helping.contains(words[place - 1]))))
        ++place;
    return place;
}

bool Clause::isAbout(const QStringList &phrases, const QStringList &verbs) const {
    const qsizetype last = placeOfThing(verbs);
    return std::ranges::any_of(phrases, [&](const QString &phrase) {
        for (qsizetype place = 0; place <= last; ++place)
            if (standsAt(phrase.split(' '), words, place))
                return true;
        return false;
    });
}

QString Clause::thing(const QStringList &verbs) const {
    return words.mid(placeOfThing(verbs), 2).join(' ');
}

} // namespace vebo
