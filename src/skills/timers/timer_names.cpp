#include "skills/timers/timer_names.h"

#include <functional>

#include "base/prefer.h"
#include "base/text.h"
#include "language/clause.h"
#include "language/own_words.h"
#include "language/spoken_moments.h"
#include "language/time_reader.h"
#include "language/vocabulary/time.h"
#include "skills/best_name.h"
#include "skills/timers/timer_texts.h"

namespace vebo::TimerNames {

KnownThing of(const VeboTimer &timer) {
    KnownThing name{timer.label.value_or(QString())};
    if (timer.duration)
        name.name += ' ' + TimerTexts::duration(*timer.duration);
    if (timer.kind == VeboTimer::Kind::alarm)
        name.when = When{timer.fireDate.date(), timer.fireDate.time()};
    return name;
}

bool meansAll(const QString &name) {
    return OwnWords("timer alarm sveglia all both every tutti entrambi ogni").hold(name);
}

QList<VeboTimer> ofKindIn(const QString &words, QList<VeboTimer> timers) {
    const OwnWords said(words);
    const bool areTimers = said.contain("timer");
    const bool areAlarms = said.contain("alarm") || said.contain("sveglia") || said.contain("wake");
    const auto isMeant = [&](const VeboTimer &one) {
        return one.kind == VeboTimer::Kind::alarm ? areAlarms : areTimers || !areAlarms;
    };
    if (areTimers || areAlarms)
        timers.removeIf(std::not_fn(isMeant));
    else
        prefer(timers, isMeant);
    return timers;
}

/// "The second", as they were set
static QList<VeboTimer> atPlace(const QString &words, QList<VeboTimer> timers) {
    const auto *const place = ordinalIn(words);
    std::ranges::sort(timers, {}, &VeboTimer::id);
    return place ? timers.mid(place->value < 0 ? timers.size() - 1 : place->value - 1, 1)
                 : QList<VeboTimer>();
}

static bool isTime(const Words &words, const QDateTime &now) {
    return words && (When::of(words.written(), now) || TimeReader(words).whole());
}

static QList<VeboTimer> calledSo(const QString &name, QList<VeboTimer> timers,
                                 const QDateTime &now) {
    if (ordinalIn(name))
        return atPlace(name, timers);
    const Request request(name);
    const Words words = request.words();
    int place = 0; // at which its time begins: "drops 14:00"
    while (place < words.count() && !isTime(words.from(place), now))
        ++place;
    const QString time = words.from(place).written();
    const QStringList labels =
        textsOf(timers, [](const VeboTimer &one) { return one.label.value_or(QString()); });
    const QString label = words.first(place).written();
    if (const auto best = label.isEmpty() ? std::nullopt : bestName(label, labels, 0.7)) {
        timers.removeIf([&](const VeboTimer &one) { return one.label != labels[*best]; });
        prefer(timers, [&](const VeboTimer &one) { return of(one).isCalled(time, now); });
    } else if (timers.size() > 1 || !labels.value(0).isEmpty() || !time.isEmpty()) {
        timers.removeIf([&](const VeboTimer &one) { return !of(one).isCalled(name, now); });
    } // else a brain may call it as it likes
    return timers;
}

QList<VeboTimer> called(const QString &name, QList<VeboTimer> timers, const QDateTime &now) {
    const Request request(name);
    const Words kept = request.words().from(request.words().indexOf(V::exceptions) + 1);
    QList<VeboTimer> named;
    for (const QStringView one : Clause::cut(kept ? kept.written() : name))
        named += calledSo(one.toString(), timers, now);
    if (!named.isEmpty() && kept)
        timers.removeIf([&](const VeboTimer &one) { return named.contains(one); });
    return kept && !named.isEmpty() ? timers : named;
}

QList<VeboTimer> toldIn(const QString &request, QList<VeboTimer> timers, const QDateTime &now) {
    const OwnWords said(request);
    prefer(timers, [&](const VeboTimer &one) { return said.hold(one.label.value_or(QString())); });
    if (const QList<VeboTimer> one = atPlace(request, timers); !one.isEmpty())
        return one;
    return SpokenMoments(request, now).toldOf(timers, [](const VeboTimer &one) {
        return of(one).when.value_or(When());
    });
}

bool areOneIn(const QString &request) {
    constexpr V::Phrase one[] = {"alarm",  "countdown", "it",   "one",  "quella",
                                 "quello", "sveglia",   "that", "timer"};
    constexpr V::Phrase several[] = {"alarms",   "all",      "both",    "every",
                                     "entrambe", "entrambi", "i timer", "miei timer",
                                     "sveglie",  "timers",   "tutte",   "tutti"};
    const Request said(request);
    return (said.words().containsAnyOf(one) || endsInPronoun(said.words().first(1).normalized())) &&
           !said.words().holds(several);
}

} // namespace vebo::TimerNames
