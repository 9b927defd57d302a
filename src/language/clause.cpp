#include "language/clause.h"

#include <algorithm>
#include <functional>

#include <QRegularExpression>

#include "language/day_phrase.h"
#include "language/duration_words.h"
#include "language/screen_request.h"
#include "language/text_normalizer.h"
#include "language/text_request.h"
#include "language/vocabulary/answers.h"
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
    "are", "did", "do i", "do they", "do we", "do you", "does", "how", "is", "should", "was", "were", "what", "when", "where",
    "which", "who", "whose", "why",
    "compare", "continue", "define", "describe", "explain", "find out", "go on", "keep going", "proofread",
    "read", "recommend", "remind me how", "remind me what", "remind me who", "repeat", "rewrite", "say",
    "spell", "suggest", "summarise", "summarize", "talk about", "tell me", "tell us", "tell you", "translate",
};

/// They stand within the name of a thing: "dinner with Anna".
constexpr V::Phrase joining[] = {"about", "con", "da", "del", "della", "di", "of", "s", "with"};

// clang-format on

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

/// "The dinner is off?", and not "could we have some quiet?"
bool isMereQuestion(const Request &part) {
    constexpr V::Phrase wishing[] = {"can", "could", "possiamo", "potremmo", "puo"};
    return part.text().endsWith('?') && !part.words().prefix(V::politeBeginnings) &&
           !part.words().prefix(wishing);
}

/// "It", "could", "go", "tomorrow": no name of a thing.
bool saysLittle(const QString &word) {
    return isSmall(word) || isOneOf(word, V::functionWords) || isOneOf(word, V::negations) ||
           DurationWords::isDurationWord(word) || DayPhrase::parse(word, {});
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

WordRange placeOf(const char *phrases, const QStringList &words) {
    WordRange first;
    for (const QString &phrase : QString(phrases).split(", ", Qt::SkipEmptyParts)) {
        const auto found = std::ranges::search(words, phrase.split(' '), areAlike);
        const qsizetype begin = found.begin() - words.begin();
        if (!found.empty() && (first.isEmpty() || begin < first.begin))
            first = {begin, begin + qsizetype(found.size())};
    }
    return first;
}

bool isSmall(const QString &word) {
    return isOneOf(QStringView(word), V::linking);
}

/// "Spiegami la relatività", "(puoi) spiegarmi la relatività"
bool asksForWords(const QString &part) {
    const Request request(part);
    const Words words = request.wish(V::joints);
    const QString first = words.first(1).normalized();
    constexpr V::Phrase helping[] = {"can", "could", "will", "would"};
    if (first == "has") // "has it begun"
        return true;
    if (isOneOf(first, helping) && words.from(1).first(1).normalized() != "i" &&
        isSmall(words.from(1).first(1).normalized()))
        return true; // "will the alarm ring"
    return words.prefix(askingForWords) > 0 || TextRequest::asksForText(part) ||
           std::ranges::any_of(askingForWords, [&](V::Phrase one) {
               return one.size() > 4 && !one.contains(' ') &&
                      areAlike(first, QString::fromLatin1(one));
           });
}

/// "Don't" is but a "not".
static QStringList wordsOf(const QString &text) {
    QStringList words = TextNormalizer::words(text);
    for (qsizetype place = words.indexOf("t"); place > 0; place = words.indexOf("t", place))
        words.removeAt(place - 1);
    return words;
}

QList<Clause> Clause::of(const QString &request) {
    static const QRegularExpression endOfSentence(R"([.;!](?=\s|$)|\n)");
    static const QRegularExpression between(R"((?<=[?:])\s|,|\b(?:and|but|then|e|ma|poi)\b)");
    QList<Clause> clauses;
    for (const QString &sentence : request.split(endOfSentence)) {
        bool isQuestion = false, isText = false;
        for (const QString &part : sentence.split(between)) {
            const Request read(part);
            const bool isNone = read.words().count() > 1 && read.words()[0] == "no" &&
                                !isKnownOrder(read.words().from(1).written(), read.words().from(1));
            const Words wish = isNone ? read.words() : read.wish(V::joints); // "no yoga tomorrow"
            const bool asks = isText || asksForWords(part) || isMereQuestion(read);
            isText |= asks && read.text().endsWith(':'); // "translate: cancel the dinner"
            isQuestion |= asks;
            if (asks || wish)
                clauses += Clause{wish.written(), wordsOf(wish.written()),
                                  asks || (isQuestion && !isOrder(part, wish))};
        }
    }
    return clauses;
}

bool Clause::orders() const {
    const Request read(text);
    return read.words() && isKnownOrder(text, read.words());
}

bool Clause::denies(qsizetype place) const {
    return std::ranges::any_of(words.first(place),
                               [](const QString &word) { return isOneOf(word, V::negations); });
}

bool Clause::says(const char *phrases) const {
    const WordRange place = placeOf(phrases, words);
    return !place.isEmpty() && !denies(place.begin);
}

/// The first one from this place on, behind words that say little.
WordRange Clause::thingAt(qsizetype place) const {
    constexpr V::Phrase helping[] = {"ve", "ho", "abbiamo"}; // "I've paid the rent"
    const auto isLittle = [&](qsizetype at) {
        return saysLittle(words[at]) || (at > 0 && isOneOf(words[at - 1], helping));
    };
    while (place < words.size() && isLittle(place))
        ++place;
    WordRange thing{place, place};
    for (bool isJoined = false; place < words.size(); ++place) { // "lunch with the Millers"
        const bool isLink = isOneOf(words[place], joining) && !thing.isEmpty();
        if (!isLittle(place))
            thing.end = place + 1;
        else if (!isLink && !(isJoined && isOneOf(words[place], V::articles)))
            break;
        isJoined = isLink;
    }
    return thing;
}

QStringList Clause::telling() const {
    QStringList telling = words;
    telling.removeIf(saysLittle);
    return telling;
}

QList<QStringList> Clause::objects(const Doing &doing) const {
    const auto named = [&](const WordRange &thing) {
        return words.mid(thing.begin, thing.end - thing.begin);
    };
    const WordRange subject = thingAt(0);
    if (!*doing.verbs && !denies(subject.begin))
        return {named(subject), named(thingAt(subject.begin + 1))};
    const WordRange verb = placeOf(doing.verbs, words);
    if (verb.isEmpty()) // "Anna can't come"
        return QList<QStringList>(doing.orNot && denies(words.size()), telling());
    // "Write Anna that it is off", "remind me to cancel it", "off to lunch"
    const bool isOthers = subject.begin < verb.begin &&
                          ((orders() && !saysLittle(words[0])) || words[verb.begin - 1] == "to");
    if (isOthers || denies(verb.begin) || (verb.begin == 0 && words[0] == "off"))
        return {};
    WordRange object = thingAt(verb.end);
    if (!object.isEmpty() && isOneOf(words.value(object.end), V::articles))
        object = thingAt(object.end); // "drop Marta a line"
    // "turn the lamp off", "wipe the meeting off the list"
    const bool isBefore = object.isEmpty() || saysLittle(words[verb.begin]);
    if (isBefore && subject.begin < verb.begin) {
        const WordRange next = thingAt(subject.end);
        object = next.end == verb.begin ? next : subject;
        object.end = std::min(object.end, verb.begin);
    }
    return {named(object)};
}

} // namespace vebo
