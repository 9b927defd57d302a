/*
 * Carries out the deeds about timers and alarms and makes each change something that can be
 * undone, corrected or repeated. A deed finds its timers through the finder, changes the service,
 * calls note() for the history and ends in tell(), which words the answer. When the service finds
 * one due, fire() starts the ringing, the pet and the voice. Corrections run through correct() and
 * replace(), which put a changed copy in the place of the old timer. withoutDay_ is shared between
 * setting an alarm and correcting it, and has to be set before note() is called.
 */
#include "skills/timers/timer_skill.h"

#include <functional>

#include "base/text.h"
#include "language/correction.h"
#include "language/new_moment.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "platform/output_volume.h"
#include "skills/notices.h"
#include "skills/timers/timer_names.h"

namespace vebo {

static QString symbol(VeboTimer::Kind kind) {
    return kind == VeboTimer::Kind::alarm ? "alarm.fill" : "timer";
}

static QList<VeboTimer> ofKind(VeboTimer::Kind kind, QList<VeboTimer> timers) {
    timers.removeIf([kind](const VeboTimer &one) { return one.kind != kind; });
    return timers;
}

TimerSkill::TimerSkill(SkillIO &io, PetSignals &pet, Notices &notices, OutputVolume &volume,
                       std::function<void()> playRing, std::function<bool()> hearsSomething)
    : io_(io)
    , clock_(io.clock())
    , pet_(pet)
    , notices_(notices)
    , volume_(volume)
    , ringing_(io.model(), clock_, volume, std::move(playRing), std::move(hearsSomething))
    , service_(clock_)
    , which_(io)
    , finder_(io, service_, ringing_, which_)
    , question_(io) {
    // The service calls these without a check, so they are set here, before start() can run.
    service_.onChange = [this] { io_.model().everyday().setTimers(service_.timers()); };
    service_.onFire = [this](const VeboTimer &timer) { fire(timer); };
    ringing_.onRungOut = [this](const QList<VeboTimer> &unheard) {
        for (const VeboTimer &timer : unheard)
            notices_.leave(
                {.text = TimerTexts::rungOut(timer, clock_.now()), .symbol = symbol(timer.kind)});
    };
}

void TimerSkill::start() {
    service_.start();
}

void TimerSkill::fire(const VeboTimer &timer) {
    const QString text = TimerTexts::fired(timer, clock_.now());
    // Lets the user answer the news with a length, which makes the same timer ring again. The
    // timer is copied, as it has already left the book.
    const auto ringLater = [this, timer](const DeedValue &wanted) {
        return ready(ringAgain({timer}, int(std::get<std::chrono::seconds>(wanted).count())));
    };
    io_.history().add({.kind = History::Kind::news,
                       .about = text,
                       .changeable = {{std::chrono::seconds()}, ringLater}});
    ringing_.start(timer, {.text = text, .symbol = symbol(timer.kind)});
    pet_.send({.kind = PetEventKind::timer});
    io_.speak(text, SpeechKind::status);
}

bool TimerSkill::ringOn() {
    // Timers are left out, so only alarms that ring or rang within the last minute start again.
    const QList<VeboTimer> alarms = ofKind(VeboTimer::Kind::alarm, ringing_.timers(1min));
    for (const VeboTimer &alarm : alarms)
        ringing_.start(
            alarm, {.text = TimerTexts::fired(alarm, clock_.now()), .symbol = symbol(alarm.kind)});
    return !alarms.isEmpty();
}

DeedOutcome TimerSkill::ringAgain(QList<VeboTimer> timers, int seconds) {
    // They are set anew below, so they must no longer count as ringing.
    ringing_.forget();
    for (VeboTimer &timer : timers) {
        // An alarm gets a duration here too, so from now on it follows a corrected clock like a
        // timer. Its number isn't 0, so the book keeps it.
        timer.duration = seconds;
        timer.fireDate = clock_.now().addSecs(seconds);
        service_.add(timer);
    }
    const QString text =
        localized("Ok, di nuovo tra %1.", "Okay, again in %1.").arg(TimerTexts::duration(seconds));
    note(timers.last(), text);
    return tell(text, timers);
}

/// The same alarm twice is one, which keeps its name.
VeboTimer TimerSkill::add(const VeboTimer &timer) {
    // An alarm at 7:00 called "gym" also answers for a new one at 7:00 without a label. One called
    // "work" is added beside it. Timers are not compared, so two of the same length can run
    // together.
    const auto same = std::ranges::find_if(service_.timers(), [&](const VeboTimer &one) {
        return timer.kind == VeboTimer::Kind::alarm && one.kind == timer.kind &&
               one.fireDate == timer.fireDate && (!timer.label || one.label == timer.label);
    });
    return same != service_.timers().end() ? *same : service_.add(timer);
}

History::Changeable TimerSkill::changing(const VeboTimer &timer) {
    // The kind of value offered here is what a later correction is measured by: a length if there
    // is a duration, else a day and an hour.
    const DeedValue time = timer.duration ? DeedValue(std::chrono::seconds(*timer.duration))
                                          : When{dayOf(timer), timer.fireDate.time()};
    return {{time, Name{timer.label.value_or(QString())}},
            [this, timer](const DeedValue &wanted) { return ready(correct(timer, wanted)); }};
}

/// Without one, "no, 6 pm" is the next time that the clock shows it.
std::optional<QDate> TimerSkill::dayOf(const VeboTimer &alarm) const {
    return alarm.id == withoutDay_ ? std::nullopt : std::optional(alarm.fireDate.date());
}

/// When it is taken back, what it has replaced is there again.
void TimerSkill::note(const VeboTimer &timer, const QString &about,
                      const QList<VeboTimer> &replaced) {
    finder_.note(timer);
    const auto again = [=, this] {
        // The timer still has its number, so the one that comes back is the same to the finder and
        // the history.
        const VeboTimer same = service_.add(timer);
        note(same, about);
        return ready(tell(TimerTexts::left({same}, clock_.now()), {same}));
    };
    note(about, timer.id, replaced, changing(timer), again);
}

void TimerSkill::note(const QString &about, int added, const QList<VeboTimer> &removed,
                      const History::Changeable &changeable, const History::Again &again) {
    const auto undo = [=, this] {
        // cancel() is false both for 0, which means nothing was added, and for a timer that is
        // gone. Only the second counts as having rung.
        const bool wasThere = cancel(added), hasRung = added && !wasThere;
        QList<VeboTimer> back = removed;
        // After the new one has rung, a replaced one whose time is past stays away, or it would
        // ring at once. After a mere removal all come back, and one that has become due meanwhile
        // fires.
        back.removeIf(
            [&](const VeboTimer &one) { return hasRung && one.fireDate <= clock_.now(); });
        for (const VeboTimer &timer : std::as_const(back))
            service_.add(timer);
        // Nothing to cancel and nothing to bring back means there was nothing left to undo.
        return ready(wasThere || !back.isEmpty() ? Result<>() : failure(Error::Code::notFound, {}));
    };
    // A number without removed timers was made, a number with them was changed, and 0 stands for a
    // removal.
    io_.history().add({.kind = History::Kind::deed,
                       .about = about,
                       .undo = undo,
                       .changeable = changeable,
                       .again = again,
                       .effect = !added              ? History::Effect::removed
                                 : removed.isEmpty() ? History::Effect::made
                                                     : History::Effect::changed,
                       .before = added ? TimerTexts::names(removed, clock_.now()) : QString()});
}

/// A new length counts from the begin, unless that is over.
DeedOutcome TimerSkill::correct(VeboTimer timer, const DeedValue &wanted) {
    const VeboTimer before = timer;
    const QDateTime now = clock_.now();
    if (const auto *name = std::get_if<Name>(&wanted)) {
        timer.label = name->text;
        return replace(before, timer, TimerTexts::left({timer}, now));
    }
    if (const auto *length = std::get_if<std::chrono::seconds>(&wanted)) {
        // A timer of 10 minutes begun 3 minutes ago and corrected to 15 has 12 left. An alarm
        // without a duration begins at its own hour here, which lies ahead, so the check below
        // counts its new length from now.
        const QDateTime begin = timer.fireDate.addSecs(-timer.duration.value_or(0));
        timer.duration = int(length->count());
        timer.fireDate = begin.addSecs(*timer.duration);
        // Within the first minute the length counts from now in full. So it does when the new end
        // is already past, as with 5 minutes for a timer begun 8 minutes ago.
        if (begin.secsTo(now) < 60 || timer.fireDate <= now)
            timer.fireDate = now.addSecs(*timer.duration);
    } else {
        const When &when = std::get<When>(wanted);
        timer.fireDate = when.moment(now);
        // An hour that is over today means tomorrow.
        if (timer.fireDate <= now)
            timer.fireDate = timer.fireDate.addDays(1);
        // The user has now named a day, so the next correction of the hour keeps it.
        if (when.day && timer.id == withoutDay_)
            withoutDay_ = 0;
        // An alarm moved to an hour must stay there when the clock is corrected, so it loses its
        // duration. A timer keeps one, now the time left: at 17:00, a move to 18:00 gives 3600.
        timer.duration.reset();
        if (timer.kind == VeboTimer::Kind::timer)
            timer.duration = int(now.secsTo(timer.fireDate));
    }
    // If the full length is still ahead, the timer is told as started, else as moved.
    const bool isNew = timer.duration && timer.fireDate == now.addSecs(*timer.duration);
    return replace(before, timer,
                   isNew && timer.kind == VeboTimer::Kind::timer
                       ? TimerTexts::started(timer)
                       : TimerTexts::moved(timer, before, now));
}

DeedOutcome TimerSkill::replace(const VeboTimer &before, const VeboTimer &after,
                                const QString &told) {
    QList<VeboTimer> replaced;
    // Goes before add(), because the changed copy has the same number and the old one might pass
    // for the same alarm.
    if (cancel(before.id)) // else it was taken back
        replaced += before;
    const VeboTimer now = add(after);
    // Undoing cancels the alarm that is there by its number. Listed as replaced, it is put back
    // afterwards, next to the one from before.
    if (now.id != before.id) // such an alarm was there
        replaced += now;
    note(now, told, replaced);
    return tell(told, {now});
}

/// What else of that kind is set is told with it: a double, or one that was forgotten, is heard so.
DeedOutcome TimerSkill::tell(const QString &text, const QList<VeboTimer> &about, Announce announce,
                             const QString &warning) {
    // Needs at least one timer in about: the first one gives the kind, the symbol and the point of
    // comparison for the others.
    const auto isAbout = [&](const VeboTimer &one) {
        return std::ranges::find(about, one.id, &VeboTimer::id) != about.end();
    };
    QList<VeboTimer> others = ofKind(about.first().kind, service_.timers());
    // If one of those told about is still set, the others are "also" there. After a cancellation
    // none is found, and they are "still set".
    const QString joint = others.removeIf(isAbout) > 0 ? localized("; anche ", "; also ")
                                                       : localized("; resta ", "; still set: ");
    const QString also = others.isEmpty()
                             ? QString()
                             : joint + TimerTexts::others(others, about.first(), clock_.now());
    // The text must end in a full stop, which is cut off here and comes back after the others.
    const QString told = text.chopped(1) + also + '.' + warning;
    if (!service_.isSaved())
        io_.fail(told +
                 localized(" Però non sono riuscito a salvarlo: vale solo finché resto aperto.",
                           " But I couldn't save it: it holds only while I'm running."));
    else
        io_.confirm(told, symbol(about.first().kind), warning.isEmpty() ? announce : Announce::yes);
    return {told};
}

DeedOutcome TimerSkill::perform(const deed::Timer &wish, Announce announce) {
    // The id stays 0, so the book gives a new one. An alarm for "wake me in an hour" has a
    // duration too and so follows a corrected clock.
    const VeboTimer timer =
        service_.add({.kind = wish.isToWake ? VeboTimer::Kind::alarm : VeboTimer::Kind::timer,
                      .label = wish.label,
                      .fireDate = clock_.now().addSecs(wish.seconds),
                      .duration = wish.seconds});
    const QString text =
        wish.isToWake ? TimerTexts::alarmSet(timer, clock_.now()) : TimerTexts::started(timer);
    note(timer, text);
    // An alarm needs no such warning, as it is heard with the sound off.
    const bool isUnheard = !wish.isToWake && volume_.isOff();
    return tell(text, {timer}, announce,
                isUnheard ? localized(" L'audio è spento.", " The sound is off.") : QString());
}

static QString textOf(const std::optional<QString> &day, QTime time) {
    return (day.value_or("") + ' ' + When{{}, time}.exactText()).trimmed();
}

/// "At three", said without a day, is in the afternoon where that comes first.
static std::expected<NewMoment, NewMoment::Missing> momentOf(const deed::Alarm &alarm,
                                                             const QDateTime &now) {
    const QTime time(alarm.hour, alarm.minute);
    const auto moment = NewMoment::of(textOf(alarm.day, time), now);
    // At 10:00, an alarm for 3:00 would come tomorrow, while 15:00 is still today and wins. At
    // 1:00 in the night, 3:00 comes first and stays. The addition wraps at midnight.
    const auto other = NewMoment::of(textOf(alarm.day, time.addSecs(12 * 3600)), now);
    return alarm.mayBeAfternoon && !alarm.day && other->at < moment->at ? other : moment;
}

DeedOutcome TimerSkill::perform(const deed::Alarm &alarm, Announce announce) {
    const QDateTime now = clock_.now();
    const auto moment = momentOf(alarm, now);
    // Nothing is set yet. The answer runs the deed once more with a day, so momentOf() doesn't
    // turn to the afternoon by itself.
    if (!moment && moment.error() == NewMoment::Missing::future)
        return question_.askAnew(textOf(alarm.day, {alarm.hour, alarm.minute}),
                                 [this, alarm](const When &when) {
                                     perform(deed::Alarm{when.time->hour(), when.time->minute(),
                                                         alarm.label, When{when.day}.text()},
                                             Announce::yes);
                                 });
    if (!moment)
        return io_.failed(localized("Non ho capito il giorno.", "I didn't get the day."));
    // Compared below to tell whether add() has made an alarm or found one.
    const qsizetype before = service_.timers().size();
    const VeboTimer set =
        add({.kind = VeboTimer::Kind::alarm, .label = alarm.label, .fireDate = moment->at});
    // Must be set before note() and changing(), which ask dayOf() whether the day may be kept.
    withoutDay_ = alarm.day ? 0 : set.id;
    const QString text =
        moment->orOn ? TimerTexts::setForToday(set) : TimerTexts::alarmSet(set, now);
    if (service_.timers().size() > before)
        note(set, text);
    else // it was there
        io_.history().add({.kind = History::Kind::deed,
                           .about = text,
                           .changeable = changing(set),
                           .effect = History::Effect::none});
    // The alarm already stands for today while the question is open. The answer moves it to the
    // same hour one day later.
    if (moment->orOn)
        return question_.askForTheDay(text, *moment->orOn, [this, set] {
            const QDateTime later = set.fireDate.addDays(1);
            correct(set, When{later.date(), later.time()});
        });
    const bool isOnlyOnce = moment->isRepeated || alarm.wanted == Wanted::again;
    return tell(text, {set}, announce,
                isOnlyOnce ? localized(" Non si ripete.", " It doesn't repeat.") : QString());
}

DeedOutcome TimerSkill::perform(const deed::ChangeTimer &change, Announce) {
    const auto meant = timersOf(change);
    if (!meant)
        return meant.error();
    const VeboTimer &timer = meant->first();
    // A past date means that it has rung. The seconds are then the whole new delay, not added to
    // the old length.
    if (timer.fireDate <= clock_.now() && change.seconds > 0)
        return ringAgain(*meant, change.seconds);
    if (change.areMore && timer.kind == VeboTimer::Kind::alarm) { // from its hour on
        // 10 more minutes on an alarm at 7:00 make 7:10, whatever the time is now.
        const QDateTime moment = timer.fireDate.addSecs(change.seconds);
        return correct(timer, When{moment.date(), moment.time()});
    }
    const int before = change.areMore ? timer.duration.value_or(0) : 0;
    // 2 more minutes on 10 make 720 s, counted from the begin in correct(). Taking 15 from 10
    // would be negative, so it becomes 1 s and the timer rings almost at once.
    return correct(timer, std::chrono::seconds(std::max(before + change.seconds, 1)));
}

DeedOutcome TimerSkill::perform(const deed::ChangeAlarm &change, Announce) {
    const auto meant = timersOf(change);
    if (!meant)
        return meant.error();
    const auto day = change.day ? When::of(*change.day, clock_.now()) : std::nullopt;
    // Without a named day the alarm keeps its own, unless it was set without one. Then the new
    // hour is the next time the clock shows it.
    return correct(meant->first(), When{day ? day->day : dayOf(meant->first()), change.time});
}

DeedOutcome TimerSkill::perform(const deed::CancelTimer &meant, Announce) {
    const auto timers = timersOf(meant);
    return timers ? cancel(*timers) : timers.error();
}

void TimerSkill::remove(QList<VeboTimer> timers) {
    // Named before the list shrinks, so what has rung is part of the text too.
    const QString names = TimerTexts::names(timers, clock_.now());
    // Those that have rung are no longer in the book, so they are silenced instead of cancelled.
    // If only such were meant, nothing is cancelled below and the history gets no entry.
    if (timers.removeIf([&](const VeboTimer &one) { return one.fireDate <= clock_.now(); }) > 0)
        silence();
    if (!service_.cancel([&](const VeboTimer &one) { return timers.contains(one); }))
        return;
    note(names, 0, timers);
}

DeedOutcome TimerSkill::cancel(const QList<VeboTimer> &timers) {
    // remove() works on its own copy, so the full list is still here for the answer. It goes
    // first, so that tell() finds only what is left.
    remove(timers);
    return tell(
        localized("Annullato: %1.", "Cancelled: %1.").arg(TimerTexts::names(timers, clock_.now())),
        timers);
}

QStringList TimerSkill::running() const {
    const auto name = [this](const VeboTimer &one) { return TimerTexts::name(one, clock_.now()); };
    return textsOf(ofKind(VeboTimer::Kind::timer, service_.timers()), name);
}

void TimerSkill::cancelRunning() {
    // Alarms stay set, and nothing is told.
    remove(ofKind(VeboTimer::Kind::timer, service_.timers()));
}

DeedOutcome TimerSkill::status(const QString &asked) const {
    const QList<VeboTimer> all = service_.timers();
    const auto timers = asked.isEmpty() ? all : TimerNames::ofKindIn(asked, all);
    // An empty choice while timers run means that the question named alarms. In other cases left()
    // words the answer, also for an empty list.
    const bool hasNoAlarm = timers.isEmpty() && !ofKind(VeboTimer::Kind::timer, all).isEmpty();
    const QString text = hasNoAlarm ? localized("Nessuna sveglia.", "No alarms set.")
                                    : TimerTexts::left(timers, clock_.now());
    return {text, text};
}

bool TimerSkill::cancel(int id) {
    // Numbers start at 1, so 0 finds nothing, which the undo of a removal relies on.
    return service_.cancel([&](const VeboTimer &timer) { return timer.id == id; });
}

} // namespace vebo
