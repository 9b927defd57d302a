#include "language/free_words.h"

#include <algorithm>
#include <functional>

#include <QRegularExpression>

#include "language/clause.h"
#include "language/intent_parser.h"
#include "language/rules/named_in_request.h"
#include "language/sentences/names.h"
#include "language/sentences/sentences.h"
#include "language/text_language.h"
#include "language/text_normalizer.h"
#include "language/time_reader.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/guide.h"
#include "language/vocabulary/time.h"
#include "language/which.h"
#include "language/words_of_text.h"

namespace vebo::FreeWords {

namespace {

/// They stand for something that was named elsewhere.
constexpr V::Phrase pointing[] = {
    "he",     "her",    "him",    "his",    "it",     "other",  "same",   "she",
    "that",   "this",   "their",  "them",   "there",  "these",  "they",   "those",
    "usual",  "we",     "altra",  "altro",  "lei",    "li",     "loro",   "lui",
    "quel",   "quell",  "quella", "quelle", "quei",   "quello", "questa", "queste",
    "questi", "questo", "solita", "solito", "stessa", "stesso", "sua",    "suo"};

/// What stands before or behind them is missing.
constexpr V::Phrase partings[] = {"after", "and", "because", "before", "but",   "except",
                                  "if",    "so",  "until",   "when",   "while", "dopo",
                                  "e",     "ma",  "perche",  "quando", "se"};

/// "Pagarlo", "risponderle", "comprargli", and not "Carla"
bool isInfinitiveWithPronoun(QStringView word) {
    static const QRegularExpression form(
        "^(?:d[ai]|fa|\\w{3,})r(?:ci|gli(?:el[aeio])?|l[aeio]|ne)$");
    return form.match(word).hasMatch();
}

/// "… and tell me the best", "also remind me at six", "whats it called"
bool isFurtherWish(const QString &part, Kind kind, const ParseContext &context) {
    const Request read(part);
    constexpr auto before = V::joined(V::joints, {"also", "anche", "inoltre", "intanto"});
    const Words wish = read.wish(before);
    if (!wish)
        return false;
    return endsInPronoun(wish.first(1).normalized()) ||
           (kind != Kind::saying && rules::beginsLikeARequest(wish)) ||
           sentences::understand(wish, context).has_value();
}

} // namespace

/// "Shops that deliver", "flights this week", "the film This Is the Night"
static bool isOfQuery(const Words &query, int place) {
    const Words before = query.first(place), next = query.from(place + 1);
    if (!before || !next)
        return false;
    const bool isInTitle = query.from(place).isCapitalized() &&
                           (before.from(place - 1).isCapitalized() || next.isCapitalized());
    const bool isTime = next.prefix(V::longUnits) > 0 || next.prefix(V::freeDays) > 0;
    return isInTitle ||
           (isTime ? isOneOf(query[place], V::thisWords)
                   : query[place] == "that" && !isOneOf(before[place - 1], V::functionWords));
}

static bool pointBack(const Words &words, Kind kind) {
    bool isSaid = ordinalIn(words);
    for (int i = 0; i < words.count() && !isSaid; ++i)
        isSaid = isInfinitiveWithPronoun(words.word(i)) ||
                 (isOneOf(words[i], pointing) && !(kind == Kind::query && isOfQuery(words, i)));
    return isSaid;
}

bool pointBack(const Words &words) {
    return pointBack(words, Kind::saying);
}

/// "In 20 to serve", "5 for the peas": a number that counts nothing is of a time, unless it is
/// something's own, as in "bus 42".
static bool isAlone(const SpokenTime &number, const Words &part, bool isFirst) {
    const Words next = part.from(number.end);
    const bool isLed =
        number.begin > 0 ? isOneOf(part[number.begin - 1], V::functionWords) : !isFirst;
    return isLed && (!next || isOneOf(next[0], V::functionWords));
}

bool nameMoment(const Words &words) {
    const QString written = words.written();
    bool isFirst = true;
    for (const QStringView one : Clause::cut(written)) {
        const Request part(one.toString());
        for (const SpokenTime &said : TimeReader(part.words()).all())
            if (!said.count || isAlone(said, part.words(), isFirst))
                return true;
        isFirst = false;
    }
    return false;
}

bool nameOccasion(const Words &words) {
    return words.holds(V::besideOccasions);
}

/// "Vivaldi, but quietly", and neither "Let It Be" nor "sweet but psycho" where that is there
static bool areMoreThanMusic(const Words &words, const ParseContext &context) {
    const bool isKnown =
        sentences::isTitle(words) || (context.isMusic && context.isMusic(words.normalized()));
    constexpr V::Phrase limiting[] = {"but", "except", "ma", "poi", "then", "tranne"};
    return !isKnown && (words.containsAnyOf(limiting) || pointBack(words));
}

/// "Pause the | timer", "that my flight is | at 7", "remind me | again", "remind me |
/// instead at nine"
static bool areCut(const Words &words) {
    constexpr auto leadingOn = V::joined(
        V::definiteArticles, V::indefiniteArticles, V::possessives, V::belonging, V::timeMarkers,
        V::upToDays, partings, {"about", "are", "for", "is", "of", "one", "per", "prima", "su"});
    return isOneOf(words[0], partings) || isOneOf(words[words.count() - 1], leadingOn) ||
           words.isOneOf(V::closings) || words.prefix(V::instead) || words.suffix(V::instead);
}

/// "What is a president", and neither "what it costs" nor "quanto costa": only in English a
/// question always says what it is about, unless that was spoken of.
static bool areWholeQuestion(const Words &words, const ParseContext &context) {
    const QString text = words.written();
    return context.talk.isEmpty() && languageOf(text) == Language::english &&
           (words.containsAnyOf(V::indefiniteArticles) ||
            Clause{{}, TextNormalizer::words(text)}.telling().size() > 1);
}

/// "The restaurant I copied", "what it costs": it is told of, and not named.
static bool areTold(const Words &words, Kind kind, const ParseContext &context) {
    constexpr V::Phrase byUser[] = {"ho", "abbiamo"};
    static const QRegularExpression i("\\bI\\b"); // in Italian it is an article, and small
    const bool isQuestion = isOneOf(words[0], V::questionWords);
    return (isQuestion && !(kind == Kind::query && areWholeQuestion(words, context))) ||
           words.containsAnyOf(byUser) || words.written().contains(i);
}

/// "The plastic, no, the paper", and of "Parigi, anzi a Londra" the beginning
static bool isCorrected(const Words &words) {
    const int place = words.indexOf(V::contradictions);
    return place > 0 && place < words.count() && place + 1 < words.toEndOfRequest().count();
}

/// "The restaurant", after a talk about one
static bool areOfTalk(const Words &words, const QString &talk) {
    const Words thing = words.after(V::definiteArticles);
    return thing && thing.count() < 3 &&
           Clause{{}, TextNormalizer::words(thing.written())}.names(WordsOfText(talk));
}

bool areWhole(const Words &words, Kind kind, const ParseContext &context) {
    if (kind == Kind::checked || kind == Kind::time)
        return true;
    const QString written = words.written();
    if (kind == Kind::music
            ? areMoreThanMusic(words, context)
            : kind != Kind::name &&
                  ((kind != Kind::saying && areTold(words, kind, context)) || areCut(words) ||
                   pointBack(words, kind) || areOfTalk(words, context.talk) || isCorrected(words)))
        return false;
    const QList<QStringView> parts = Clause::cut(written);
    return words.count() < 3 ||
           std::none_of(
               parts.begin() + 1, parts.end(),
               [&](QStringView part) { return isFurtherWish(part.toString(), kind, context); });
}

bool goOnFrom(const Words &task, const QString &talk) {
    const WordsOfText said(talk);
    return pointBack(task) || Clause{{}, TextNormalizer::words(task.written())}.names(said);
}

} // namespace vebo::FreeWords
