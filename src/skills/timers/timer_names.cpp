/*
 * Matches the words of people and brains against the labels, lengths, hours and kinds of timers.
 * called() first splits a name into its parts or its exception, and calledSo() then finds the
 * timers for one part. The lists come in by value and are narrowed step by step, so the caller's
 * own list stays as it is. areOneIn() and areSeveralIn() look at the request instead, to tell how
 * many may go.
 */
#include "skills/timers/timer_names.h"

#include <functional>

#include "language/clause.h"
#include "language/duration_parser.h"
#include "language/time_reader.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/time.h"
#include "skills/best_name.h"
#include "skills/timers/timer_texts.h"
#include "skills/which_is_meant.h"

namespace vebo::TimerNames {

KnownThing of(const VeboTimer &timer) {
    const bool isAlarm = timer.kind == VeboTimer::Kind::alarm;
    return {timer.label.value_or(QString()),
            isAlarm ? When{timer.fireDate.date(), timer.fireDate.time()} : When()};
}

bool meansAll(const QString &name) {
    return WordsOfText("timer alarm sveglia all both every tutti entrambi ogni").hold(name);
}

QList<VeboTimer> ofKindIn(const QString &words, QList<VeboTimer> timers) {
    const WordsOfText said(words);
    const bool areTimers = said.contain("timer");
    const bool areAlarms = said.contain("alarm") || said.contain("sveglia") || said.contain("wake");
    const auto isMeant = [&](const VeboTimer &one) {
        // When neither kind is named this is true for timers and false for alarms, which gives
        // prefer() its choice. "The timer and the alarm" makes it true for both.
        return one.kind == VeboTimer::Kind::alarm ? areAlarms : areTimers || !areAlarms;
    };
    // A named kind is strict and may leave nothing.
    if (areTimers || areAlarms)
        timers.removeIf(std::not_fn(isMeant));
    else
        prefer(timers, isMeant);
    return timers;
}

static QList<VeboTimer> calledSo(const QString &name, QList<VeboTimer> timers,
                                 const QDateTime &now) {
    const auto length = DurationParser::seconds(name);
    const bool isTime = length || When::of(name, now);
    // A name that is a time is still checked, so "5 minutes" doesn't hit a lone timer of 10.
    if (timers.size() == 1 && !timers.first().label && !isTime)
        return timers; // a brain may call it as it likes
    const auto label = [](const VeboTimer &one) { return of(one).name; };
    const QStringList labels = textsOf(timers, label);
    const auto best = isTime ? std::nullopt : bestName(name, labels, 0.7);
    const auto isThen = [&](const VeboTimer &one) {
        // The length it was set for counts, not what is left of it: "5 minutes" fits a duration of
        // 300.
        return length ? length == one.duration : of(one).isCalled(name, now);
    };
    const auto isMeant = [&](const VeboTimer &one) {
        return best ? label(one) == labels[*best]
                    : isThen(one) || WordsOfText(name).hold(label(one)); // "drops 14:00"
    };
    // "The second" counts places in the list, so nothing may be removed before toldIn() has
    // counted.
    if (!ordinalIn(name))
        timers.removeIf(std::not_fn(isMeant));
    // A timer that fits the time itself goes before one that merely has its label in the name.
    if (isTime)
        prefer(timers, isThen);
    return toldIn(name, timers, now, &of);
}

QList<VeboTimer> called(const QString &name, QList<VeboTimer> timers, const QDateTime &now) {
    const Request request(name);
    const QStringList labels = textsOf(timers, [](const VeboTimer &one) { return of(one).name; });
    // A name close enough to a label is taken as that label, even if it has a word for an
    // exception in it.
    const bool isLabel = bestName(name, labels, 0.9).has_value(); // "save the bread"
    const Words said = request.words();
    const Words kept = isLabel ? said.first(0) : said.from(said.indexOf(V::exceptions) + 1);
    const QString names = kept ? kept.written() : name;
    const bool isOneTime = TimeReader(kept ? kept : request.words()).whole().has_value();
    QList<VeboTimer> named;
    // A time that reads as one whole must not be cut into parts, which would be looked up as
    // separate names.
    for (const QStringView one : isOneTime ? QList<QStringView>{names} : Clause::cut(names))
        named += calledSo(one.toString(), timers, now);
    if (!named.isEmpty() && kept)
        timers.removeIf([&](const VeboTimer &one) { return named.contains(one); });
    // "All but the first" gives the list without the first. If the exception fits nothing, the
    // result is empty rather than everything, so a misheard name doesn't cancel all.
    return kept && !named.isEmpty() ? timers : named;
}

bool areSeveralIn(const QString &request) {
    // Italian "timer" is the same in the plural, so only its article in "i timer" tells that
    // several are meant.
    constexpr auto several =
        V::joined(V::everything, {"alarms", "both", "entrambe", "entrambi", "i timer", "miei timer",
                                  "sveglie", "timers"});
    return Request(request).words().holds(several);
}

bool areOneIn(const QString &request) {
    constexpr V::Phrase one[] = {"alarm",  "countdown", "it",   "one",  "quella",
                                 "quello", "sveglia",   "that", "timer"};
    const Request said(request);
    // An Italian verb can carry the pronoun at its end, as in "annullalo", so the first word is
    // looked at too. Words for several outrank those for one.
    return (said.words().containsAnyOf(one) || endsInPronoun(said.words().first(1).normalized())) &&
           !areSeveralIn(request);
}

} // namespace vebo::TimerNames
