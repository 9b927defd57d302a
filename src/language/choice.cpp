/*
 * Finds which candidates an answer means by narrowing their list. The answer is read first as
 * "all", perhaps with exceptions, then as a description of one thing, and at last part by part,
 * where each part must lead to a single candidate. A description works by elimination: lengths,
 * moments, numbers and names each remove the candidates that they do not fit, while filler words
 * are passed over. An empty list of identifiers and an absent one differ: the first means that
 * several fit, the second that the answer was not understood.
 */
#include "language/choice.h"

#include <algorithm>
#include <functional>

#include "base/text.h"
#include "language/clause.h"
#include "language/sentences/phrasing.h"
#include "language/time_reader.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/time.h"
#include "language/which.h"
#include "language/words_of_text.h"

namespace vebo {

namespace {

/// Tells nothing of the thing. The verb of the question may come again: "cancel the first one".
bool isBesides(QStringView word) {
    // These are passed over and not looked up in the names, where a word that is missing would
    // rule the candidate out.
    constexpr V::Phrase others[] = {
        "annulla", "cambia", "cancella", "intendo", "intendevo", "minuti", "rimane", "scade",
        "sposta",  "suona",  "timer",    "togli",   "tra",       "volevo", "cancel", "change",
        "delete",  "ends",   "i",        "in",      "it",        "left",   "mean",   "meant",
        "move",    "remove", "rings",    "s",       "timers",    "wanted"};
    return isOneOf(word, others) || isOneOf(word, V::linking) || isOneOf(word, V::prepositions) ||
           isOneOf(word, V::kindsOfThings) || isOneOf(word, V::aroundOptionNumbers);
}

// Must match to the second; a candidate may carry several lengths, and one of them is enough.
bool lasts(const Candidate &one, int seconds) {
    return one.seconds.contains(seconds);
}

bool isThen(const Candidate &one, const When &when) {
    // What the answer leaves out, day or time, rules nobody out; a candidate without a start never
    // fits.
    return one.start && (!when.day || when.day == one.start->date()) &&
           (!when.time || when.timeNear(one.start->time()) == one.start->time());
}

/// "5" may be minutes, an hour or a place in the list.
QList<Candidate> numbered(const QList<Candidate> &candidates, int number) {
    QList<Candidate> meant = candidates;
    // The readings are tried in turn, and the first that fits somebody wins: for 5, a length of
    // 300 seconds, then a start at five, then the fifth place.
    meant.removeIf([&](const Candidate &one) { return !lasts(one, 60 * number); });
    // From 24 on there is no such hour, which leaves the place in the list.
    if (const QTime hour(number, 0); meant.isEmpty() && hour.isValid()) {
        meant = candidates;
        meant.removeIf([&](const Candidate &one) {
            return !isThen(one, {.day = {}, .time = hour, .isBare = true});
        });
    }
    // Counted from 1 in the list as narrowed so far; zero, or a place past the end, gives nothing.
    return meant.isEmpty() ? candidates.mid(number - 1, number > 0 ? 1 : 0) : meant;
}

/// Those of which all of the words are true; none where they say nothing of that kind.
QList<Candidate> calledSo(const Words &said, QList<Candidate> candidates, const QDateTime &now) {
    // The full name wins at once: "pasta" means the candidate called just that, even beside a
    // "pasta al forno", which the words alone would keep too.
    const auto named = std::ranges::find_if(candidates, [&](const Candidate &one) {
        return !one.name.isEmpty() && Request(one.name).words().normalized() == said.normalized();
    });
    if (named != candidates.end())
        return {*named};
    const auto *const place = ordinalIn(said);
    // A negative value stands for the last one. The other words must then be true of the one that
    // is left.
    if (place)
        candidates = candidates.mid(place->value < 0 ? candidates.size() - 1 : place->value - 1, 1);
    bool isTold = place;
    const TimeReader times(said);
    for (int i = 0, next = 0; i < said.count(); i = next) {
        const QStringView word = said.word(i);
        next = i + 1;
        if (place && meaningOf(word, V::optionNumbers))
            continue;
        // A length is tried before a moment, and a moment is kept only if it can be placed
        // relative to now.
        const auto length = times.lengthAt(i), moment = length ? std::nullopt : times.momentAt(i);
        const auto when = moment ? When::of(*moment, now) : std::nullopt;
        // Such words are not counted as numbers, so they cannot pick a length, an hour or a place.
        const bool isPronoun = DurationWords::isArticle(word) || isOneOf(word, V::kindsOfThings);
        const auto isInName = [&](const Candidate &one) {
            return WordsOfText(one.name).contain(word.toString());
        };
        const auto number = isPronoun || std::ranges::any_of(candidates, isInName)
                                ? std::nullopt // "38" is a bus
                                : DurationWords::number(word);
        if (length)
            candidates.removeIf(
                [&](const Candidate &one) { return !lasts(one, *length->seconds); });
        else if (when)
            candidates.removeIf([&](const Candidate &one) { return !isThen(one, *when); });
        else if (number)
            candidates = numbered(candidates, int(*number));
        else if (isBesides(word))
            continue;
        else
            candidates.removeIf(std::not_fn(isInName));
        // A length or a moment may span several words; they are skipped together, or their rest
        // would be judged again as names.
        next = length ? length->end : when ? moment->end : next;
        isTold = true;
    }
    // With nothing but filler words the list is still whole, which must not pass for a choice.
    return isTold ? candidates : QList<Candidate>();
}

/// "Both", "all but the pasta"
QList<Candidate> severalIn(const Words &said, const QList<Candidate> &candidates,
                           const QDateTime &now) {
    static const sentences::Phrasing all(
        "[<annulla>] (entrambi|entrambe|(tutti|tutte) [quanti|quante|e (due|tre|quattro)])",
        "[<cancel>] ((both|all|everything) [of] [them|these|those]|them (both|all))");
    const int end = said.indexOf(V::exceptions);
    if (!all.fits(said.first(end)))
        return {};
    const Words excepted = said.from(end + 1);
    const QList<Candidate> kept =
        excepted ? calledSo(excepted, candidates, now) : QList<Candidate>();
    QList<Candidate> others = candidates;
    others.removeIf([&](const Candidate &one) { return kept.contains(one); });
    // An exception that fits nobody gives nothing, instead of choosing everything against the
    // user's words. Otherwise, of tea, rice and pasta, "all but the pasta" leaves tea and rice.
    return excepted && kept.isEmpty() ? kept : others;
}

} // namespace

std::optional<QStringList> chosenIn(const QString &answer, const QList<Candidate> &candidates,
                                    const QDateTime &now) {
    const Request request(answer);
    const Words said = request.wish(V::yes);
    if (const QList<Candidate> several = severalIn(said, candidates, now); !several.isEmpty())
        return textsOf(several, &Candidate::identifier);
    const QList<Candidate> meant = calledSo(said, candidates, now);
    // Several that fit give an empty list, not an absent one.
    if (!meant.isEmpty())
        return meant.size() == 1 ? QStringList{meant.first().identifier} : QStringList();
    QStringList each; // "the tea and the pasta"
    // Reached only when the whole answer fits nobody, so a name that itself holds an "and" has
    // been tried uncut.
    for (const QStringView part : Clause::cut(answer)) {
        const Request one(part.toString());
        const QList<Candidate> some = calledSo(one.wish(V::yes), candidates, now);
        // One part that is unclear or unknown spoils the whole answer, so that no half of it is
        // acted on.
        if (some.size() != 1)
            return std::nullopt;
        each += some.first().identifier;
    }
    return each.isEmpty() ? std::nullopt : std::optional(each);
}

} // namespace vebo
