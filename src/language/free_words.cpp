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
#include "language/vocabulary/music.h"
#include "language/vocabulary/time.h"
#include "language/which.h"

namespace vebo::FreeWords {

namespace {

constexpr V::Phrase subjects[] = {"he", "his", "she", "their", "they"};
constexpr V::Phrase objects[] = {"her", "him", "it", "them", "lei", "li", "loro", "lui"};
constexpr V::Phrase pointing[] = {"that",   "there",  "these",  "this",   "those", "same",
                                  "quel",   "quelle", "quell",  "quella", "quei",  "quello",
                                  "queste", "questa", "questi", "questo"};

constexpr V::Phrase partings[] = {"after", "and",    "because", "before", "but",  "if",
                                  "so",    "until",  "when",    "while",  "dopo", "e",
                                  "ma",    "perche", "quando",  "se"};

/// "It opens", "her birthday"
bool isSubject(const Words &words, int place) {
    const Words next = words.from(place + 1);
    return isOneOf(words[place], subjects) ||
           (next && words[place] == "it" && next[0].ends_with('s')) ||
           (next && words[place] == "her" && !isOneOf(next[0], V::functionWords));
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
    return false;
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
    constexpr V::Phrase one[] = {"another", "one", "un", "una", "uno"};
    const bool isOneMore = // "set one for ten", "mettine uno da 5"
        next && isOneOf(next[0], one) && !isOneOf(wish[0], V::functionWords);
    const bool isAnother = // "5 minutes for the tea and 12 for the bread", and not "5 eggs"
        next && isCount(first) &&
        (kind != Kind::saying || isOneOf(next[0], V::functionWords) ||
         rules::beginsLikeARequest(next));
    if (isForUser(wish) || isAnother || (next && asksForWords(wish.written())) ||
        (kind == Kind::saying
             ? next && next.containsAnyOf(V::recordings) // "put the radio on"
             : isOneMore || (next && (rules::beginsLikeARequest(wish) || endsInPronoun(first)))))
        return true;
    return sentences::understand(wish, context).has_value();
}

} // namespace

bool pointBack(const Words &words) {
    constexpr V::Phrase states[] = {"and", "e", "era", "ha"}; // "ricorda che è allergica"
    if (words.count() > 1 && isOneOf(words[0], states))
        return true;
    bool isNamed = false;
    for (int i = 0; i < words.count(); ++i) {
        const std::string_view word = words[i];
        if (isSubject(words, i)) {
            if (!isNamed && !(i == 0 && word == "it")) // "it's late"
                return true;
        } else if (isOneOf(word, objects) || isItalianIt(words, i) ||
                   isInfinitiveWithPronoun(words.word(i)) ||
                   (isOneOf(word, pointing) && (i + 1 == words.count() || words[i + 1] == "one"))) {
            return true;
        } else if (isNamed && isOneOf(word, partings)) {
            return false; // what comes may be about that: "call Anna and ask her"
        }
        isNamed |= i > 0 && !isOneOf(word, V::functionWords);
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
        return one.isFromNow ||
               (!one.seconds && (one.count ? said.containsAnyOf(V::fromNow)
                                           : lead > 0 && isOneOf(words[lead - 1], joining)));
    };
    constexpr V::Phrase later[] = {"a week", "a fortnight"}; // "on Tuesday"
    return namesHour(words) || words.suffix(later) ||
           std::ranges::any_of(TimeReader(words).all(), isMoment);
}

/// What is left of something else: "forget that | now", "and Friday | next the rent", "on Wednesday
/// | morning before school", "remind me | instead at nine".
static bool areRemains(const Words &words) {
    constexpr V::Phrase adverbs[] = {"again", "anymore", "di nuovo", "now", "ora", "adesso", "piu"};
    constexpr V::Phrase leading[] = {"after", "before",   "dopo",    "next",
                                     "prima", "prossima", "prossimo"};
    return !words.skip(adverbs) || isOneOf(words[0], leading) || words.prefix(V::instead) ||
           words.suffix(V::instead) || meaningOf(words[0], V::hoursOfParts);
}

/// "The plastic, no wait, paper", "the dog, no 15"
static bool thinkAgain(const Words &words) {
    constexpr V::Phrase again[] = {"anzi", "i mean", "no wait", "volevo dire", "wait no"};
    return words.from(1).holds(again) || !SecondThought::correctionsIn(words.written()).isEmpty();
}

bool areWhole(const Words &words, Kind kind, const ParseContext &context) {
    if (kind == Kind::checked || kind == Kind::time)
        return true;
    if (kind == Kind::music && isMoreThanMusic(words, context))
        return false;
    constexpr auto leadingOn = // "pause the | timer", "that my flight is | at 7"
        V::joined(V::definiteArticles, V::indefiniteArticles, V::possessives, V::belonging,
                  {"about", "and", "are", "at", "e", "for", "is", "of", "per", "su", "to"});
    const bool isName = kind == Kind::name || kind == Kind::music;
    if (!isName && (pointBack(words) || isOneOf(words[words.count() - 1], leadingOn) ||
                    areRemains(words) || thinkAgain(words)))
        return false;
    return !leadToFurtherWish(words, kind, context);
}

bool leadToFurtherWish(const Words &words, Kind kind, const ParseContext &context) {
    const QString written = words.written();
    const QList<QStringView> parts = Clause::cut(written);
    return words.count() > 2 && std::any_of(parts.begin() + 1, parts.end(), [&](QStringView part) {
               return isFurtherWish(part.toString(), kind, context);
           });
}

bool goOnFrom(const Words &task, const QString &talk) {
    const OwnWords said(talk);
    return pointBack(task) || task.containsAnyOf(pointing) || ordinalIn(task.written()) ||
           Clause{{}, TextNormalizer::words(task.written())}.names(said);
}

} // namespace vebo::FreeWords
