/*
 * Turns a wish and the user's own words into the timers it is about, or into an outcome that ends
 * the deed. called() narrows what is set by name and kind, toldIn() narrows that by the words, and
 * one() hands what is left to oneOf() where a single timer is wanted. What has rung lately is
 * looked up in Ringing, since it is no longer in the service's list. note() must be called after a
 * timer was spoken of, because isLast() and rung() measure from there.
 */
#include "skills/timers/timer_finder.h"

#include <functional>

#include "language/when.h"
#include "skills/timers/timer_names.h"
#include "skills/timers/timer_texts.h"
#include "skills/which_is_meant.h"

namespace vebo {

static bool isAlarm(const VeboTimer &timer) {
    return timer.kind == VeboTimer::Kind::alarm;
}

void TimerFinder::note(const VeboTimer &timer) {
    last_ = timer.id;
    spokenAt_ = io_.clock().uptime();
}

bool TimerFinder::isLast(const VeboTimer &timer) const {
    // Set timers have numbers from 1 on, so with last_ still 0 none of them is the last.
    return timer.id == last_ && io_.clock().uptime() - spokenAt_ < History::aWhile;
}

QList<VeboTimer> TimerFinder::rung() const {
    // What rang before the last note() is left out. With a timer still running and the last note
    // 20 s ago, the reach is 20 s; with the last note 5 minutes ago it is 1 minute.
    const milliseconds sinceThen = io_.clock().uptime() - spokenAt_;
    return ringing_.timers(
        std::min(service_.timers().isEmpty() ? History::aWhile : 1min, sinceThen));
}

TimerFinder::Timers TimerFinder::there(const Found &found) const {
    // Those that have rung are included, as a timer may go off between the question and its
    // answer.
    QList<VeboTimer> timers = service_.timers() + ringing_.timers(History::aWhile);
    timers.removeIf(
        [&](const VeboTimer &one) { return !found.identifiers.contains(QString::number(one.id)); });
    if (timers.isEmpty())
        return std::unexpected(
            io_.failed(localized("Non c'è più.", "It's gone already."), Error::Code::notFound));
    return timers;
}

TimerFinder::Timers TimerFinder::called(const std::optional<QString> &name,
                                        std::optional<bool> areAlarms, const QString &said) const {
    const QDateTime now = io_.clock().now();
    const QList<VeboTimer> all = service_.timers();
    // A kind given by the call outranks the user's words, which decide only when areAlarms is
    // empty. In that case the removeIf() below compares a timer's kind with itself and removes
    // nothing.
    QList<VeboTimer> ofKind = areAlarms ? all : TimerNames::ofKindIn(said, all), timers;
    ofKind.removeIf(
        [&](const VeboTimer &one) { return isAlarm(one) != areAlarms.value_or(isAlarm(one)); });
    std::ranges::sort(ofKind, {}, &VeboTimer::id); // "the second", as they were set
    if (!name || TimerNames::meansAll(*name))
        timers = TimerNames::ofKindIn(name.value_or(QString()) + ' ' + said, ofKind);
    else // brains take an alarm for a timer, and the other way round
        for (const QList<VeboTimer> &some : {ofKind, all, rung()})
            if (timers.isEmpty())
                timers = TimerNames::called(*name, some, now);
    // With nothing set at all, the text of left() stands alone.
    if (timers.isEmpty())
        return std::unexpected(io_.failed(
            (all.isEmpty() ? QString()
                           : localized("Questo non lo trovo. ", "I can't find that one. ")) +
                TimerTexts::left(all, now),
            Error::Code::notFound));
    return timers;
}

TimerFinder::Timers TimerFinder::one(const QList<VeboTimer> &timers, const QString &which) const {
    const QDateTime now = io_.clock().now();
    const auto when = [&](const VeboTimer &one) { return TimerTexts::rings(one, now); };
    const auto candidate = [&](const VeboTimer &one) {
        Candidate thing{QString::number(one.id), one.label.value_or(QString())};
        // A timer of 600 s with 4 minutes left offers both 600 and 240 as its length.
        if (isAlarm(one))
            thing.start = one.fireDate;
        else // "the one for 5 minutes", as it was set or as it was told
            thing.seconds = {one.duration.value_or(0), 60 * TimerTexts::minutesLeft(one, now)};
        return thing;
    };
    return oneOf(timers, std::bind_front(&TimerFinder::isLast, this), when, candidate, which,
                 which_);
}

TimerFinder::Timers TimerFinder::meantBy(const deed::CancelTimer &wish, const QString &said) const {
    constexpr milliseconds justNow = 20s; // the user's first word has silenced it
    const auto isOfKind = [&](const VeboTimer &one) {
        return isAlarm(one) == wish.alarm.value_or(isAlarm(one));
    };
    const QList<VeboTimer> rung = ringing_.timers(justNow);
    const bool areOthersMeant = // "cancel all timers"
        TimerNames::areSeveralIn(said) && std::ranges::any_of(service_.timers(), isOfKind);
    // What has just rung comes first if no label was given and its first timer is of the wanted
    // kind. "Cancel all timers" goes past it while others of that kind are set.
    if (!wish.label && !rung.isEmpty() && isOfKind(rung.first()) && !areOthersMeant)
        return rung;
    const Timers called = this->called(wish.label, wish.alarm, said);
    if (!called)
        return called;
    const QList<VeboTimer> timers = toldIn(said, *called, io_.clock().now(), &TimerNames::of);
    const auto alarms = std::ranges::count_if(timers, isAlarm);
    // A mix of timers and alarms is returned whole, without a question. one() is used only if they
    // share a kind and the words speak of a single one.
    const bool areOfOneKind = alarms == 0 || alarms == timers.size();
    return areOfOneKind && TimerNames::areOneIn(said)
               ? one(timers, localized("Quale annullo", "Which one shall I cancel"))
               : timers;
}

TimerFinder::Timers TimerFinder::meantBy(const deed::ChangeTimer &wish, const QString &said) const {
    // "5 more minutes" without a name goes to what has rung. Less time, or a new total length,
    // goes to those that are set.
    if (const QList<VeboTimer> rung = this->rung();
        !wish.label && !rung.isEmpty() && wish.areMore && wish.seconds > 0)
        return rung;
    const Timers called = this->called(wish.label, {}, said);
    return called ? one(toldIn(said, *called, io_.clock().now(), &TimerNames::of),
                        localized("Quale cambio", "Which one shall I change"))
                  : called;
}

/// A call may name but the new hour, and the day on which the alarm stands or shall stand.
TimerFinder::Timers TimerFinder::meantBy(const deed::ChangeAlarm &wish, const QString &said) const {
    const Timers called = this->called(wish.name, true, said);
    if (!called)
        return called;
    const QDateTime now = io_.clock().now();
    const auto day = wish.day ? When::of(*wish.day, now) : std::nullopt;
    const QList<VeboTimer> told = toldIn(said, *called, now, &TimerNames::of);
    // No question is asked here: the smallest tuple wins, and false sorts before true. So an alarm
    // that already stands at the wanted time comes last, then the day counts, then the user's
    // words, then the one last spoken of, and at the end the smallest shift. If 7:00 and 9:00 are
    // equal up to there and 7:30 is wanted, shifts of 1800 and 5400 s choose 7:00. called()
    // doesn't succeed with an empty list, which min() couldn't take.
    return QList{std::ranges::min(*called, {}, [&](const VeboTimer &one) {
        const bool isOnDay = !day || one.fireDate.date() == day->day;
        const int shift = std::abs(one.fireDate.time().secsTo(wish.time));
        const bool isSo = isOnDay && shift == 0; // already
        return std::tuple(isSo, !isOnDay, !told.contains(one), !isLast(one), shift);
    })};
}

} // namespace vebo
