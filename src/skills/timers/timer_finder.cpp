#include "skills/timers/timer_finder.h"

#include <functional>

#include "base/stable_sort.h"
#include "language/day_phrase.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/intent_parser.h"
#include "language/own_words.h"
#include "language/repeated_days.h"
#include "language/spoken_moments.h"
#include "language/text_normalizer.h"
#include "language/time_shift.h"
#include "language/vocabulary/time.h"
#include "skills/best_name.h"
#include "skills/timers/timer_texts.h"

namespace vebo {

/// "5 minutes", "tomorrow 7 am"
static bool isTime(const QString &name, const QDateTime &now) {
    return DurationParser::seconds(name) || When::of(name, now);
}

Which::Other TimerFinder::nameOf(const VeboTimer &timer) {
    const QString label = timer.label.value_or(QString());
    if (timer.duration)
        return {label + ' ' + TimerTexts::duration(*timer.duration)};
    return {label, When{timer.fireDate.date(), timer.fireDate.time()}};
}

QList<VeboTimer> TimerFinder::called(const QString &name, QList<VeboTimer> timers) const {
    const Request request(name);
    const Words words = request.words();
    if (const int but = words.indexOf(V::exceptions); but < words.count()) {
        const QList<VeboTimer> kept = called(withoutKind(words.from(but + 1).written()), timers);
        timers.removeIf([&](const VeboTimer &one) { return kept.contains(one); });
        return kept.isEmpty() ? QList<VeboTimer>() : timers;
    }
    const OwnWords kinds(name);
    const OwnWords both("timer sveglia alarm all tutti"); // and no "pasta timer alarm"
    if (kinds.contain("timer") && (kinds.contain("sveglia") || kinds.contain("alarm")) &&
        both.hold(name))
        return timers;
    if (const auto *const place = ordinalIn(name)) { // as they were set
        std::ranges::sort(timers, {}, &VeboTimer::id);
        const qsizetype index = place->value < 0 ? timers.size() - 1 : place->value - 1;
        return index < timers.size() ? QList{timers[index]} : QList<VeboTimer>();
    }
    QStringList labels;
    for (const VeboTimer &timer : timers)
        labels += timer.label.value_or(QString());
    const QList<QStringView> names = Clause::cut(name);
    const auto timed = names.size() == 1 ? calledWithTime(name, timers) : QList<VeboTimer>();
    if (!timed.isEmpty())
        return timed;
    if (const auto best = bestName(name, labels, 0.7)) {
        const QString &label = labels[*best];
        const auto whenOf = [](const VeboTimer &one) { return nameOf(one).when.value_or(When()); };
        timers.removeIf([&](const VeboTimer &one) { return one.label != label; });
        return {SpokenMoments(history_.lastRequest(), clock_.now(), label)
                    .toldOf(timers, whenOf)
                    .first()};
    }
    if (const QList<VeboTimer> several = each(names, timers); !several.isEmpty())
        return several;
    timers.removeIf(
        [&](const VeboTimer &one) { return !nameOf(one).isCalled(name, clock_.now()); });
    return timers;
}

QList<VeboTimer> TimerFinder::calledWithTime(const QString &name, QList<VeboTimer> timers) const {
    const OwnWords words(name);
    const auto timeIn = [&](const VeboTimer &one) {
        const QString time = QString(name).remove(*one.label, Qt::CaseInsensitive).trimmed();
        return isTime(time, clock_.now()) ? time : QString();
    };
    timers.removeIf([&](const VeboTimer &one) {
        return !one.label || !words.hold(*one.label) || timeIn(one).isEmpty();
    });
    QList<VeboTimer> exact = timers;
    exact.removeIf(
        [&](const VeboTimer &one) { return !nameOf(one).isCalled(timeIn(one), clock_.now()); });
    return exact.isEmpty() && timers.size() == 1 ? timers : exact;
}

QList<VeboTimer> TimerFinder::each(const QList<QStringView> &names,
                                   const QList<VeboTimer> &timers) const {
    QList<VeboTimer> all;
    for (const QStringView name : names.size() > 1 ? names : QList<QStringView>()) {
        const QList<VeboTimer> some = called(name.toString(), timers);
        if (some.isEmpty())
            return {};
        all += some;
    }
    return all;
}

QList<VeboTimer> TimerFinder::all(const deed::CancelTimer &meant) const {
    QList<VeboTimer> timers = service_.timers();
    const auto isAlarm = [](const VeboTimer &timer) {
        return timer.kind == VeboTimer::Kind::alarm;
    };
    // "Cancel it" hardly means tomorrow's alarm while a timer runs.
    const bool isVague = !meant.label && !meant.alarm;
    const auto kind = isVague && !std::ranges::all_of(timers, isAlarm) ? false : meant.alarm;
    timers.removeIf([&](const VeboTimer &timer) { return kind && *kind != isAlarm(timer); });
    if (!meant.label && meant.isOne && timers.size() > 1) {
        const auto *last = history_.newest({History::Kind::deed}, History::aWhile);
        const bool isSpokenOf = clock_.uptime() - setAt_ < 2min || (last && last->number == noted_);
        const auto set = isSpokenOf ? lastSet() : std::nullopt;
        return {set && timers.contains(*set) ? *set : timers.first()};
    }
    if (!meant.label)
        return timers;
    QList<VeboTimer> named = called(*meant.label, timers);
    if (named.isEmpty() && isNamed(*meant.label)) // "the pasta timer alarm"
        named = called(*meant.label, service_.timers());
    const bool isOnlyOne =
        timers.size() == 1 && !timers.first().label && !isTime(*meant.label, clock_.now());
    return named.isEmpty() && isOnlyOne ? timers : named;
}

QList<VeboTimer> TimerFinder::all(const deed::ChangeAlarm &change) const {
    QList<VeboTimer> meant = all({true, change.name});
    if (meant.isEmpty() && change.name) // "the cake comes out at half past"
        meant = all({false, change.name});
    stableSort(meant, [&](const VeboTimer &alarm) {
        return std::abs(alarm.fireDate.time().secsTo(change.time));
    });
    return meant;
}

bool TimerFinder::isOther(const deed::ChangeAlarm &change, const QString &said) const {
    constexpr int day = 24 * 60 * 60;
    const QList<VeboTimer> meant = all(change);
    const int moved = meant.isEmpty() ? 0 : meant.first().fireDate.time().secsTo(change.time);
    if (moved == 0 || DurationParser::clockTime(said))
        return false;
    const auto shift = DurationParser::seconds(said) ? TimeShift::of(said) : std::nullopt;
    return shift ? (moved - shift->by().count()) % day != 0
                 : moved * TimeShift::directionIn(said) < 0;
}

bool TimerFinder::isOther(const deed::CancelTimer &ended, const QString &said) const {
    const QList<VeboTimer> meant = all(ended);
    const SpokenMoments moments(said, clock_.now());
    return !meant.isEmpty() && std::ranges::all_of(meant, [&](const VeboTimer &one) {
        return one.kind == VeboTimer::Kind::alarm && moments.contradict(When{one.fireDate.date()});
    });
}

std::optional<VeboTimer> TimerFinder::lastSet() const {
    const auto last = std::ranges::find(service_.timers(), lastSet_, &VeboTimer::id);
    return last != service_.timers().end() ? std::optional(*last) : std::nullopt;
}

void TimerFinder::noteSet(const VeboTimer &timer) {
    lastSet_ = timer.id;
    setAt_ = clock_.uptime();
}

bool TimerFinder::isNamed(const QString &label) const {
    return std::ranges::any_of(service_.timers(), [&](const VeboTimer &timer) {
        return timer.label && bestName(label, {*timer.label}, 0.7);
    });
}

void TimerFinder::settle(deed::CancelTimer &meant, const QString &said) const {
    const OwnWords own(said);
    const auto isMeant = [&](const QString &kinds) { // "drop the alarm, keep the timer"
        return std::ranges::any_of(kinds.split('|'), std::bind_front(&OwnWords::contain, own)) &&
               !own.keep({}, kinds);
    };
    const bool isAlarm = isMeant("sveglia|alarm|wake"), isTimer = isMeant("timer");
    meant.isOne = IntentParser::namesOneTimer(said);
    const OwnWords everyOne("sveglia alarm timer all both every tutti entrambi ogni");
    if (meant.label && (!Request(*meant.label).words() || everyOne.hold(*meant.label))) { // or "*"
        const OwnWords kinds(*meant.label);
        const bool namesTimers = kinds.contain("timer");
        if (namesTimers != (kinds.contain("sveglia") || kinds.contain("alarm")))
            meant.alarm = !namesTimers;
        meant.label.reset();
    }
    if (!meant.alarm && isAlarm != isTimer)
        meant.alarm = isAlarm;
    const Request request(said);
    const Words others = request.words().from(request.words().indexOf(V::exceptions));
    if (others.count() > 1 && !all({.alarm = meant.alarm, .label = others.written()}).isEmpty())
        meant.label = others.written(); // "cancel all but the first"
    if (meant.label)
        return;
    const auto day = DayPhrase::onlyDay(said, clock_.now().date());
    const auto last = lastSet();
    const auto *const place = ordinalIn(said);
    if (place && !meant.alarm && last)
        meant.alarm = last->kind == VeboTimer::Kind::alarm;
    if (place)
        meant.label = QString::fromLatin1(place->phrase);
    else if (isAlarm && isTimer)
        meant.label = "timer, alarm";
    else if (isAlarm && day)
        meant.label = day->toString(Qt::ISODate);
}

int TimerFinder::waitBefore(const deed::Timer &timer) const {
    const auto *const asked = history_.newest({History::Kind::question});
    const auto before = lastSet();
    if (!asked || noted_ < asked->number || !before || !before->duration)
        return 0;
    const Request said(asked->about), label(timer.label.value_or(QString()));
    const Words next = said.words().after(V::afterwards);
    const auto isItsLength = [&timer](const QString &word) { // and not that of both
        const double count = DurationWords::number(word).value_or(0);
        return count * 60 == timer.seconds || count == timer.seconds;
    };
    const bool isNext =
        (next && DurationWords::number(next.word(0))) ||
        (label.words().containsAnyOf(V::breaks) && !said.words().containsAnyOf(V::fromNow) &&
         std::ranges::any_of(TextNormalizer::words(asked->about), isItsLength));
    return isNext ? int(clock_.now().secsTo(before->fireDate)) : 0;
}

void TimerFinder::settle(deed::Alarm &alarm, const QString &said) const {
    const Request request(said);
    constexpr V::Phrase tomorrow[] = {"domani", "tomorrow"}; // a date would be beyond doubt
    if (const Words days = repetitionIn(request.words()); days && !alarm.day)
        alarm.day = days.normalized();
    else if (alarm.day == clock_.now().date().addDays(1).toString(Qt::ISODate) &&
             request.words().containsAnyOf(tomorrow))
        alarm.day = "tomorrow";
}

std::optional<deed::ChangeTimer> TimerFinder::changeBy(const deed::CancelTimer &cancelled,
                                                       const deed::Timer &started) const {
    deed::CancelTimer ended = cancelled;
    settle(ended, history_.lastRequest());
    QList<VeboTimer> meant = all(ended);
    meant.removeIf(
        [&](const VeboTimer &one) { // "cancel the roast, pasta nine minutes" is about two
            return one.kind != VeboTimer::Kind::timer || !one.label ||
                   (started.label && !bestName(*started.label, {*one.label}, 0.7));
        });
    return meant.size() == 1
               ? std::optional(deed::ChangeTimer{started.seconds, false, meant.first().label})
               : std::nullopt;
}

std::optional<deed::ChangeAlarm> TimerFinder::changeBy(const deed::CancelTimer &cancelled,
                                                       const deed::Alarm &set) const {
    const QList<VeboTimer> meant = all(cancelled);
    const bool isSame = meant.size() == 1 && meant.first().kind == VeboTimer::Kind::alarm &&
                        (!set.label || set.label == meant.first().label);
    return isSame ? std::optional(
                        deed::ChangeAlarm{QTime(set.hour, set.minute), set.day, cancelled.label})
                  : std::nullopt;
}

} // namespace vebo
