#include "language/free_words.h"

#include <algorithm>
#include <functional>

#include <QRegularExpression>

#include "language/clause.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/intent_parser.h"
#include "language/own_words.h"
#include "language/rules/named_in_request.h"
#include "language/second_thought.h"
#include "language/sentences/sentences.h"
#include "language/text_normalizer.h"
#include "language/time_reader.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/guide.h"
#include "language/vocabulary/music.h"
#include "language/vocabulary/time.h"
#include "language/which.h"

namespace vebo::FreeWords {

namespace {

/// They stand for something that was named elsewhere, the last ones beside its name.
constexpr V::Phrase pronouns[] = {"he",   "her", "him", "his", "it",   "she", "their", "them",
                                  "they", "we",  "lei", "li",  "loro", "lui", "sua",   "suo"};
constexpr V::Phrase pointing[] = {"other",  "same",   "that",   "there",  "these",  "this",
                                  "those",  "usual",  "altra",  "altro",  "quel",   "quell",
                                  "quella", "quelle", "quei",   "quello", "questa", "queste",
                                  "questi", "questo", "solita", "solito", "stessa", "stesso"};

/// Behind them it may have been named before: "call Anna and ask her".
constexpr V::Phrase partings[] = {"after", "and",    "because", "before", "but",  "if",
                                  "so",    "until",  "when",    "while",  "dopo", "e",
                                  "ma",    "perche", "quando",  "se"};

/// "Near that place", "quel giorno", and not "this weekend" or "shops that deliver"
bool isPointing(const Words &words, int place) {
    const std::string_view word = words[place];
    const Words next = words.from(place + 1).first(1);
    const bool isTime = next.containsAnyOf(V::dayWords) || next.containsAnyOf(V::freeDays) ||
                        next.containsAnyOf(V::longUnits) || meaningOf(next.text(), V::hoursOfParts);
    const bool isBeforeName = !next || place == 0 || isOneOf(words[place - 1], V::functionWords) ||
                              isOneOf(words[place - 1], V::linking);
    return isOneOf(word, V::thisWords) ? isBeforeName && !isTime
           : word == "that"            ? isBeforeName || isTime
                                       : isOneOf(word, pointing);
}

/// "Quanto costa", "… che nomina": what it is about isn't said.
bool isBareClause(const Words &words, V::Phrases leads) {
    return words.prefix(leads) &&
           Clause{{}, TextNormalizer::words(words.written())}.telling().size() < 2;
}

/// "Pagarlo", "risponderle", "comprargli", and not "Carla"
bool isInfinitiveWithPronoun(QStringView word) {
    static const QRegularExpression form(
        "^(?:d[ai]|fa|\\w{3,})r(?:ci|gli(?:el[aeio])?|l[aeio]|ne)$");
    return form.match(word).hasMatch();
}

/// "Dove lo vendono", "l'ho scolata": the article "lo" stands before "zaino" and "studio" alone.
bool isItalianIt(const Words &words, int place) {
    static const QRegularExpression behindArticle("^(?:z|s[^aeiou])"),
        having("^(?:ho|hai|ha|abbiamo|avete|hanno)$");
    const QString next = words.from(place + 1).first(1).normalized();
    return (words[place] == "lo" && !next.isEmpty() && !next.contains(behindArticle)) ||
           (words[place] == "l" && next.contains(having));
}

bool isCount(const QString &word) {
    return DurationWords::number(word) && !DurationWords::isArticle(word);
}

/// Behind the name of a piece that is there, more is said.
bool isMoreThanMusic(const Words &words, const ParseContext &context) {
    constexpr V::Phrase limiting[] = {"but", "except", "ma", "poi", "then", "tranne", "volume"},
                        lasting[] = {"for", "per"};
    const auto isKnown = [&](int count) {
        return context.isMusic && context.isMusic(words.first(count).normalized());
    };
    if (isKnown(words.count()))
        return false;
    for (int count = 1; count < words.count(); ++count)
        if (isKnown(count) || isOneOf(words[count], limiting) ||
            (isOneOf(words[count], lasting) &&
             DurationParser::seconds(words.from(count + 1).normalized())))
            return true;
    return pointBack(words);
}

/// "… and tell me the best", "also remind me at six", "whats it called"
bool isFurtherWish(const QString &part, Kind kind, const ParseContext &context) {
    const Request read(part);
    constexpr auto before = V::joined(V::joints, {"also", "anche", "inoltre", "intanto"});
    const Words wish = read.wish(before);
    if (!wish)
        return false;
    const Words next = wish.from(1);
    const QString first = wish.first(1).normalized();
    constexpr V::Phrase one[] = {"another", "one", "un", "una", "uno"}; // "mettine uno da 5"
    const bool isAnother = // "5 minutes for the tea and 12 for the bread", and not "5 eggs"
        next && isCount(first) && (kind != Kind::saying || isOneOf(next[0], V::functionWords));
    if (isForUser(wish) || isAnother || (next && asksForWords(wish.written())) ||
        (kind == Kind::saying ? next.containsAnyOf(V::recordings) // "put the radio on"
                              : (next && isOneOf(next[0], one)) ||
                                    rules::beginsLikeARequest(wish) || endsInPronoun(first)))
        return true;
    return sentences::understand(wish, context).has_value();
}

} // namespace

bool pointBack(const Words &words) {
    constexpr V::Phrase states[] = {"era", "ha"}; // "ricorda che ha fame"
    if (isOneOf(words[0], partings) || isOneOf(words[0], states) || ordinalIn(words) ||
        isBareClause(words, V::questionWords))
        return true;
    bool isNamed = false;
    for (int i = 0; i < words.count(); ++i) {
        if (isNamed && isOneOf(words[i], partings))
            return false;
        if (isOneOf(words[i], pronouns) || isPointing(words, i) || isItalianIt(words, i) ||
            isInfinitiveWithPronoun(words.word(i)) ||
            (words.first(i).containsAnyOf(V::definiteArticles) &&
             isBareClause(words.from(i), V::relatives)))
            return true;
        isNamed |= i > 0 && !isOneOf(words[i], V::functionWords);
    }
    return false;
}

bool nameMoment(const Words &words) {
    constexpr V::Phrase joining[] = {"and", "e", "poi", "then"};
    const auto isMoment = [&](const SpokenTime &one) {
        int lead = one.begin;
        while (lead > 0 && isOneOf(words[lead - 1], V::besideTimes))
            --lead;
        const Words said = words.first(one.end).from(std::max(lead - 1, 0)); // "tra 40"
        const bool isLast = one.end == words.count() || isOneOf(words[one.end], joining);
        return one.isFromNow || (!one.days.isEmpty() && isLast) ||
               (!one.seconds && (one.count ? said.containsAnyOf(V::fromNow)
                                           : lead > 0 && isOneOf(words[lead - 1], joining)));
    };
    constexpr V::Phrase later[] = {"a week", "a fortnight"}; // "on Tuesday"
    return namesHour(words) || words.suffix(later) || isOneOf(words[0], V::nextWords) ||
           meaningOf(words[0], V::hoursOfParts) || // "on Wednesday | morning"
           std::ranges::any_of(TimeReader(words).all(), isMoment);
}

/// "Pause the | timer", "that my flight is | at 7", "remind me | again", "remind me |
/// instead at nine"
static bool areCut(const Words &words) {
    constexpr auto leadingOn = V::joined(
        V::definiteArticles, V::indefiniteArticles, V::possessives, V::belonging, V::timeMarkers,
        V::upToDays, partings, {"about", "are", "for", "is", "of", "one", "per", "prima", "su"});
    return isOneOf(words[words.count() - 1], leadingOn) || words.isOneOf(V::closings) ||
           words.prefix(V::instead) || words.suffix(V::instead);
}

/// "The restaurant", after a talk about one
static bool areOfTalk(const Words &words, const QString &talk) {
    const Words thing = words.after(V::definiteArticles);
    return thing && thing.count() < 3 &&
           Clause{{}, TextNormalizer::words(thing.written())}.names(OwnWords(talk));
}

bool areWhole(const Words &words, Kind kind, const ParseContext &context) {
    if (kind == Kind::checked || kind == Kind::time)
        return true;
    const QString written = words.written();
    constexpr V::Phrase again[] = {"anzi", "i mean", "no wait", "volevo dire", "wait no"};
    if (kind == Kind::music
            ? isMoreThanMusic(words, context)
            : kind != Kind::name &&
                  (areCut(words) || pointBack(words) || areOfTalk(words, context.talk) ||
                   words.from(1).holds(again) || // "the dog, no 15"
                   !SecondThought::correctionsIn(written).isEmpty()))
        return false;
    const QList<QStringView> parts = Clause::cut(written);
    return words.count() < 3 ||
           std::none_of(
               parts.begin() + 1, parts.end(),
               [&](QStringView part) { return isFurtherWish(part.toString(), kind, context); });
}

bool goOnFrom(const Words &task, const QString &talk) {
    const OwnWords said(talk);
    return pointBack(task) || task.containsAnyOf(pointing) ||
           Clause{{}, TextNormalizer::words(task.written())}.names(said);
}

} // namespace vebo::FreeWords
