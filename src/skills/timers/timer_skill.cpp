#include "skills/timers/timer_skill.h"

#include <functional>

#include "base/text.h"
#include "language/correction.h"
#include "language/when.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "platform/output_volume.h"
#include "skills/notices.h"
#include "skills/timers/alarm_time.h"
#include "skills/timers/timer_texts.h"

namespace vebo {

static QString symbol(VeboTimer::Kind kind) {
    return kind == VeboTimer::Kind::alarm ? "alarm.fill" : "timer";
}

/// "The pasta timer", "my 7 alarm"
static QString thing(const VeboTimer &timer) {
    return timer.label.value_or(QString()) +
           (timer.kind == VeboTimer::Kind::timer ? " timer"
                                                 : timer.fireDate.toString(" H m 'alarm sveglia'"));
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
    , finder_(service_, io.history(), clock_)
    , question_(io) {
    service_.onChange = [this] { io_.model().everyday().setTimers(service_.timers()); };
    service_.onFire = [this](const VeboTimer &timer) { fire(timer); };
    ringing_.onRungOut = [this] { leaveWord(); };
    io.history().standing = [this] { return standing(); };
}

void TimerSkill::start() {
    service_.start();
}

void TimerSkill::fire(const VeboTimer &timer) {
    const QString text = TimerTexts::fired(timer, clock_.now());
    if (!io_.model().everyday().alarmRinging())
        ringingTimers_.clear();
    ringingTimers_ += timer;
    ringing_.start({.text = text, .symbol = symbol(timer.kind)},
                   timer.kind == VeboTimer::Kind::alarm);
    pet_.send({.kind = PetEventKind::timer});
    rangAt_ = clock_.uptime();
    io_.speak(text, SpeechKind::status);
}

bool TimerSkill::silence() {
    const bool wasRinging = ringing_.stop();
    if (wasRinging)
        rangAt_ = clock_.uptime();
    return wasRinging;
}

/// Where another timer runs, that is meant soon afterwards.
QList<VeboTimer> TimerSkill::justRung(const std::optional<QString> &label) const {
    const bool isRunning = !finder_.all({.alarm = false, .label = label}).isEmpty();
    if (!io_.model().everyday().alarmRinging() &&
        clock_.uptime() - rangAt_ >= (isRunning ? 2min : History::aWhile))
        return {};
    return label ? finder_.called(*label, ringingTimers_) : ringingTimers_;
}

DeedOutcome TimerSkill::ringAgain(QList<VeboTimer> timers, int seconds) {
    silence();
    ringingTimers_.clear();
    for (VeboTimer &timer : timers) {
        timer.duration = seconds;
        timer.fireDate = clock_.now().addSecs(seconds);
        service_.add(timer);
    }
    const QString text =
        localized("Ok, di nuovo tra %1.", "Okay, again in %1.").arg(TimerTexts::duration(seconds));
    note(timers.last(), text);
    return confirmChange(text, symbol(timers.first().kind), Announce::yes);
}

QList<History::Entry> TimerSkill::standing() {
    QList<History::Entry> all;
    if (const QList<VeboTimer> rung = justRung({}); !rung.isEmpty())
        all += {.kind = History::Kind::deed,
                .changeable = {{0s}, [=, this](const DeedValue &wanted) {
                                   const auto length = std::get<std::chrono::seconds>(wanted);
                                   return ready(ringAgain(rung, int(length.count())));
                               }}};
    QList<VeboTimer> timers = finder_.all({.isOne = true});
    for (const VeboTimer &timer : service_.timers())
        if (!timers.contains(timer))
            timers += timer;
    for (const VeboTimer &timer : std::as_const(timers))
        all += {.kind = History::Kind::deed, .changeable = changing(timer), .thing = thing(timer)};
    return all;
}

void TimerSkill::leaveWord() {
    for (const VeboTimer &timer : std::exchange(ringingTimers_, {}))
        notices_.leave(
            {.text = TimerTexts::rungOut(timer, clock_.now()), .symbol = symbol(timer.kind)});
}

/// The same alarm twice is one, which keeps its name.
VeboTimer TimerSkill::add(const VeboTimer &timer) {
    const auto same = std::ranges::find_if(service_.timers(), [&](const VeboTimer &one) {
        return timer.kind == VeboTimer::Kind::alarm && one.kind == timer.kind &&
               one.fireDate == timer.fireDate && (!timer.label || one.label == timer.label);
    });
    return same != service_.timers().end() ? *same : service_.add(timer);
}

History::Changeable TimerSkill::changing(const VeboTimer &timer) {
    QList<DeedValue> values;
    if (timer.duration)
        values += std::chrono::seconds(*timer.duration);
    if (timer.kind == VeboTimer::Kind::alarm)
        values += When{dayOf(timer), timer.fireDate.time()};
    values += FreeText{timer.label.value_or(QString())};
    return {values,
            [this, timer](const DeedValue &wanted) { return ready(correct(timer, wanted)); }};
}

/// Without one, "no, 6 pm" is the next time that the clock shows it.
std::optional<QDate> TimerSkill::dayOf(const VeboTimer &alarm) const {
    return alarm.id == withoutDay_ ? std::nullopt : std::optional(alarm.fireDate.date());
}

/// When it is taken back, what it has replaced is there again.
void TimerSkill::note(const VeboTimer &timer, const QString &about,
                      const QList<VeboTimer> &replaced) {
    finder_.noteSet(timer);
    note(about, timer.id, replaced, changing(timer));
}

void TimerSkill::note(const QString &about, int added, const QList<VeboTimer> &removed,
                      const History::Changeable &changeable) {
    const auto undo = [=, this] {
        const bool wasThere = cancel(added);
        for (const VeboTimer &timer : removed)
            service_.add(timer);
        return ready(wasThere || !removed.isEmpty() ? Result<>()
                                                    : failure(Error::Code::notFound, {}));
    };
    finder_.noteEntry(io_.history().add({History::Kind::deed, about, undo, changeable}));
}

/// A new length counts from the begin, unless that is over.
DeedOutcome TimerSkill::correct(VeboTimer timer, const DeedValue &wanted) {
    const VeboTimer before = timer;
    const QDateTime now = clock_.now();
    if (const auto *label = std::get_if<QString>(&wanted)) {
        timer.label = *label;
        return replace(before, timer, TimerTexts::left({timer}, now));
    }
    if (const auto *length = std::get_if<std::chrono::seconds>(&wanted)) {
        const QDateTime begin = timer.fireDate.addSecs(-timer.duration.value_or(0));
        timer.duration = int(length->count());
        timer.fireDate = begin.addSecs(*timer.duration);
        if (begin.secsTo(now) < 60 || timer.fireDate <= now)
            timer.fireDate = now.addSecs(*timer.duration);
    } else {
        const When &when = std::get<When>(wanted);
        timer.fireDate = when.moment(now);
        if (timer.fireDate <= now)
            timer.fireDate = timer.fireDate.addDays(1);
        if (when.day && timer.id == withoutDay_)
            withoutDay_ = 0;
        timer.duration.reset();
        if (timer.kind == VeboTimer::Kind::timer)
            timer.duration = int(now.secsTo(timer.fireDate));
    }
    const bool isNew = timer.duration && timer.fireDate == now.addSecs(*timer.duration);
    return replace(before, timer,
                   isNew && timer.kind == VeboTimer::Kind::timer
                       ? TimerTexts::started(timer)
                       : TimerTexts::moved(timer, before, now));
}

DeedOutcome TimerSkill::replace(const VeboTimer &before, const VeboTimer &after,
                                const QString &told) {
    QList<VeboTimer> replaced;
    if (cancel(before.id)) // else it was taken back
        replaced += before;
    const VeboTimer now = add(after);
    if (now.id != before.id) // such an alarm was there
        replaced += now;
    note(now, told, replaced);
    return confirmChange(told, symbol(after.kind), Announce::yes);
}

DeedOutcome TimerSkill::perform(const deed::ChangeTimer &change, Announce) {
    if (const QList<VeboTimer> rung = justRung(change.label);
        !rung.isEmpty() && change.areMore && change.seconds > 0)
        return ringAgain(rung, change.seconds);
    const QList<VeboTimer> meant = finder_.all({false, change.label, true});
    if (meant.isEmpty())
        return io_.failed(notFound(change.label), Error::Code::notFound);
    const int before = change.areMore ? meant.first().duration.value_or(0) : 0;
    return correct(meant.first(), std::chrono::seconds(std::max(before + change.seconds, 1)));
}

DeedOutcome TimerSkill::confirmChange(const QString &text, const QString &symbol,
                                      Announce announce) {
    if (!service_.isSaved())
        io_.fail(text +
                 localized(" Però non sono riuscito a salvarlo: vale solo finché resto aperto.",
                           " But I couldn't save it: it holds only while I'm running."));
    else
        io_.confirm(text, symbol, announce);
    return {text};
}

DeedOutcome TimerSkill::perform(const deed::Timer &wish, Announce announce, bool isByBrain) {
    const int wait = isByBrain ? finder_.waitBefore(wish) : 0;
    const VeboTimer timer = service_.add(
        {.kind = wish.isToWake ? VeboTimer::Kind::alarm : VeboTimer::Kind::timer,
         .label = wish.label.transform(std::bind_front(&History::explained, io_.history())),
         .fireDate = clock_.now().addSecs(wait + wish.seconds),
         .duration = wish.seconds});
    const QString text = wish.isToWake ? TimerTexts::alarmSet(timer, clock_.now())
                         : wait        ? localized("Poi ", "Then ") + TimerTexts::named(timer)
                                       : TimerTexts::started(timer);
    note(timer, text);
    const bool isUnheard = !wish.isToWake && volume_.isOff();
    return confirmChange(
        text + (isUnheard ? localized(" L'audio è spento.", " The sound is off.") : QString()),
        symbol(timer.kind), isUnheard ? Announce::yes : announce);
}

DeedOutcome TimerSkill::perform(const deed::Alarm &alarm, Announce announce) {
    const QDateTime now = clock_.now();
    const auto moment = AlarmTime::of(alarm, now);
    if (!moment)
        return io_.failed(localized("Non ho capito il giorno.", "I didn't get the day."));
    if (AlarmTime::mayMeanToday(alarm.day, now) && moment->addDays(-1) > now)
        return askForTheDay(*moment, alarm.label);
    const VeboTimer set =
        add({.kind = VeboTimer::Kind::alarm, .label = alarm.label, .fireDate = *moment});
    withoutDay_ = alarm.day ? 0 : set.id;
    const QString text = TimerTexts::alarmSet(set, now);
    note(set, text);
    const bool isRepeated = AlarmTime::isRepeated(alarm.day);
    return confirmChange(
        text + (isRepeated ? localized(" Non si ripete.", " It doesn't repeat.") : QString()),
        "alarm.fill", isRepeated ? Announce::yes : announce);
}

DeedOutcome TimerSkill::perform(const deed::ChangeAlarm &change, Announce) {
    const QList<VeboTimer> meant = finder_.all(change);
    if (meant.isEmpty())
        return io_.failed(notFound(change.name), Error::Code::notFound);
    const auto day = change.day ? When::of(*change.day, clock_.now()) : std::nullopt;
    return correct(meant.first(), When{day ? day->day : dayOf(meant.first()), change.time});
}

/// It rings on the nearer day, whatever becomes of the question.
DeedOutcome TimerSkill::askForTheDay(const QDateTime &later, const std::optional<QString> &label) {
    const VeboTimer today =
        add({.kind = VeboTimer::Kind::alarm, .label = label, .fireDate = later.addDays(-1)});
    const QString text = TimerTexts::setForToday(today);
    note(today, text);
    question_.ask(text, [=, this](const UserWords &words) {
        const auto named = When::of(words.text, clock_.now());
        const bool isDay = named && named->day && !named->time;
        if (!words.areForThis() || (!words.isBareAnswer() && !isDay))
            return OpenMatter::Reception::notMine;
        if (isDay ? named->day == later.date() : !isOneOf<intent::Deny>(words.answer))
            correct(today, When{later.date(), later.time()});
        else
            io_.speak(localized("Ok.", "Okay."), SpeechKind::answer);
        return OpenMatter::Reception::answered;
    });
    return {text};
}

std::optional<deed::CancelTimer> TimerSkill::meantBy(const deed::CancelTimer &wish) const {
    const QString names = TimerTexts::names(finder_.all(wish), clock_.now());
    return names.isEmpty() ? std::nullopt : std::optional(deed::CancelTimer{wish.alarm, names});
}

std::optional<deed::ChangeAlarm> TimerSkill::meantBy(const deed::ChangeAlarm &wish) const {
    const QString name = TimerTexts::names(finder_.all(wish).mid(0, 1), clock_.now());
    return name.isEmpty() ? std::nullopt
                          : std::optional(deed::ChangeAlarm{wish.time, wish.day, name});
}

DeedOutcome TimerSkill::perform(const deed::CancelTimer &meant, Announce announce) {
    const QString done = localized("Annullato.", "Cancelled.");
    if (!meant.label && silence()) // the one that rings is meant, not those that still run
        return confirmChange(done, "timer", announce);
    const QList<VeboTimer> timers = finder_.all(meant);
    if (timers.isEmpty() && meant.label && !finder_.called(*meant.label, ringingTimers_).isEmpty())
        return confirmChange(done, "timer", announce); // the first word has silenced it
    if (timers.isEmpty()) {
        const QString nothing =
            meant.label && !isEmpty()
                ? notFound(meant.label)
                : localized("Non c'è niente da annullare.", "There's nothing to cancel.");
        io_.confirm(nothing, "timer", Announce::yes); // a brain may have said otherwise
        return DeedOutcome::failed(nothing, DeedOutcome::Kind::notFound);
    }
    const bool isClear = !meant.label && meant.alarm && finder_.all({meant.alarm}).size() == 1;
    cancel(timers);
    return isClear
               ? confirmChange(done, "timer", announce)
               : confirmChange(TimerTexts::cancelled(timers, clock_.now()), "timer", Announce::yes);
}

QString TimerSkill::notFound(const std::optional<QString> &label) const {
    const QString nothing =
        !label || label->isEmpty() ? QString()
        : When::of(*label, clock_.now())
            ? localized("Per allora non c'è niente. ", "Nothing is set for then. ")
            : localized("Non trovo «%1». ", "I can't find “%1”. ").arg(*label);
    return nothing + TimerTexts::left(service_.timers(), clock_.now());
}

void TimerSkill::cancel(const QList<VeboTimer> &timers) {
    service_.cancel([&](const VeboTimer &timer) { return timers.contains(timer); });
    QList<VeboTimer> others = service_.timers();
    others.removeIf([&](const VeboTimer &one) { return one.kind != timers.first().kind; });
    const auto cancelOther = [this](const VeboTimer &one) {
        cancel(QList{one});
        return ready(
            confirmChange(TimerTexts::cancelled({one}, clock_.now()), "timer", Announce::yes));
    };
    note(TimerTexts::names(timers, clock_.now()), 0, timers,
         History::Changeable::another(others, &TimerFinder::nameOf, cancelOther));
}

QStringList TimerSkill::cancelRunning() {
    const QList<VeboTimer> timers = finder_.all({.alarm = false});
    if (!timers.isEmpty())
        cancel(timers);
    QStringList names;
    for (const VeboTimer &timer : timers)
        names += timer.label ? localized("il timer «%1»", "the timer “%1”").arg(*timer.label)
                             : TimerTexts::names({timer}, clock_.now());
    return names;
}

DeedOutcome TimerSkill::status() const {
    const QString text = TimerTexts::left(service_.timers(), clock_.now());
    return {text, text};
}

bool TimerSkill::cancel(int id) {
    return service_.cancel([&](const VeboTimer &timer) { return timer.id == id; });
}

} // namespace vebo
