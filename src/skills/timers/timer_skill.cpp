#include "skills/timers/timer_skill.h"

#include "base/text.h"
#include "language/duration_parser.h"
#include "language/intent_parser.h"
#include "language/when.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "platform/output_volume.h"
#include "skills/best_name.h"
#include "skills/notices.h"
#include "skills/timers/alarm_time.h"
#include "skills/timers/timer_texts.h"

namespace vebo {

namespace {

QString symbol(VeboTimer::Kind kind) {
    return kind == VeboTimer::Kind::alarm ? "alarm.fill" : "timer";
}

/// "5 minutes", "tomorrow 7 am"
bool isTime(const QString &name, const QDateTime &now) {
    return DurationParser::seconds(name) || When::of(name, now);
}

/// The one with this label, or else those that people call so: "5 minutes", "tomorrow 7 am".
QList<VeboTimer> called(const QString &name, QList<VeboTimer> timers, const QDateTime &now) {
    QStringList labels;
    for (const VeboTimer &timer : timers)
        labels += timer.label.value_or(QString());
    if (const auto best = bestName(name, labels, 0.7))
        return {timers[*best]};
    const auto seconds = DurationParser::seconds(name);
    const auto when = When::of(name, now);
    timers.removeIf([&](const VeboTimer &timer) {
        const QDateTime &rings = timer.fireDate;
        if (timer.kind != VeboTimer::Kind::alarm)
            return !seconds || timer.duration != seconds;
        return !when || when->day.value_or(rings.date()) != rings.date() ||
               when->time.value_or(rings.time()) != rings.time();
    });
    return timers;
}

} // namespace

TimerSkill::TimerSkill(SkillIO &io, Clock &clock, PetSignals &pet, Notices &notices,
                       OutputVolume &volume, std::function<void()> playRing,
                       std::function<bool()> hearsSomething)
    : io_(io)
    , clock_(clock)
    , pet_(pet)
    , notices_(notices)
    , volume_(volume)
    , ringing_(io.model(), clock, volume, std::move(playRing), std::move(hearsSomething))
    , service_(clock)
    , question_(io) {
    service_.onChange = [this] { io_.model().everyday().setTimers(service_.timers()); };
    service_.onFire = [this](const VeboTimer &timer) { fire(timer); };
    ringing_.onRungOut = [this] { leaveWord(); };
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
    io_.history().add({.kind = History::Kind::speech,
                       .about = text,
                       .goOn = [this, rang = clock_.uptime()](const QString &words, bool) {
                           const bool isRecent = clock_.uptime() - rang < History::aWhile;
                           return isRecent ? snooze(words) : std::nullopt;
                       }});
    io_.speak(text, SpeechKind::status);
}

/// "snooze", "five more minutes"
std::optional<Task<>> TimerSkill::snooze(const QString &words) {
    const auto seconds = IntentParser::snoozed(words);
    if (!seconds || ringingTimers_.isEmpty())
        return std::nullopt;
    return ringAgain(std::exchange(ringingTimers_, {}), *seconds);
}

Task<> TimerSkill::ringAgain(QList<VeboTimer> timers, int seconds) {
    silence();
    for (const VeboTimer &timer : timers)
        service_.startTimer(seconds, timer.label, timer.kind);
    const QString text =
        localized("Ok, di nuovo tra %1.", "Okay, again in %1.").arg(TimerTexts::duration(seconds));
    noteNewest(text);
    confirmChange(text, symbol(timers.first().kind), Announce::yes);
    co_return;
}

void TimerSkill::leaveWord() {
    for (const VeboTimer &timer : std::exchange(ringingTimers_, {}))
        notices_.leave(
            {.text = TimerTexts::rungOut(timer, clock_.now()), .symbol = symbol(timer.kind)});
}

void TimerSkill::noteNewest(const QString &about, const QList<VeboTimer> &replaced) {
    const VeboTimer newest = std::ranges::max(service_.timers(), {}, &VeboTimer::id);
    const auto undo = [this, id = newest.id, replaced] {
        cancel(id);
        service_.restore(replaced);
        return ready(Result<>());
    };
    io_.history().add({History::Kind::deed, about, undo, changing(newest)});
}

History::GoOn TimerSkill::changing(const VeboTimer &timer) {
    return [this, timer](const QString &words, bool areNext) -> std::optional<Task<>> {
        const auto wanted = areNext ? corrected(timer, words) : std::nullopt;
        return wanted ? std::optional(replace(timer, *wanted)) : std::nullopt;
    };
}

/// "Make it ten minutes", "no, at eight"
std::optional<VeboTimer> TimerSkill::corrected(VeboTimer timer, const QString &words) const {
    const auto next = timer.duration
                          ? IntentParser::sequel(words, deed::Timer{*timer.duration, timer.label})
                          : std::nullopt;
    if (next) {
        timer.duration = std::get<deed::Timer>(*next).seconds;
        timer.fireDate = clock_.now().addSecs(*timer.duration);
        return timer;
    }
    const auto moment = timer.kind == VeboTimer::Kind::alarm
                            ? IntentParser::corrected(words, timer.fireDate, clock_.now())
                            : std::nullopt;
    if (!moment)
        return std::nullopt;
    timer.duration.reset();
    timer.fireDate = *moment;
    return timer;
}

/// Another alarm of that name for that moment is the same one.
Task<> TimerSkill::replace(VeboTimer before, VeboTimer after) {
    QList<VeboTimer> replaced = service_.timers();
    replaced.removeIf([&](const VeboTimer &one) {
        return one != before && (one.kind != VeboTimer::Kind::alarm ||
                                 one.fireDate != after.fireDate || one.label != after.label);
    });
    service_.cancel([&](const VeboTimer &one) { return replaced.contains(one); });
    service_.restore({after});
    const QString text = after.kind == VeboTimer::Kind::alarm
                             ? TimerTexts::alarmSet(after, clock_.now())
                             : TimerTexts::started(*after.duration);
    noteNewest(text, replaced);
    confirmChange(text, symbol(after.kind), Announce::yes);
    co_return;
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

DeedOutcome TimerSkill::perform(const deed::Timer &timer, Announce announce) {
    if (timer.isToWake) {
        const QString text = TimerTexts::alarmSet(
            service_.startTimer(timer.seconds, timer.label, VeboTimer::Kind::alarm), clock_.now());
        noteNewest(text);
        return confirmChange(text, "alarm.fill", announce);
    }
    service_.startTimer(timer.seconds, timer.label);
    noteNewest(TimerTexts::started(timer.seconds));
    const QString warning =
        volume_.isOff() ? localized(" L'audio è spento.", " The sound is off.") : QString();
    return confirmChange(TimerTexts::started(timer.seconds) + warning, "timer",
                         warning.isEmpty() ? announce : Announce::yes);
}

DeedOutcome TimerSkill::perform(const deed::Alarm &alarm, Announce announce) {
    const QDateTime now = clock_.now();
    const auto moment = AlarmTime::of(alarm, now);
    if (!moment)
        return io_.failed(localized("Non ho capito il giorno.", "I didn't get the day."));
    if (AlarmTime::mayMeanToday(alarm.day, now) && moment->addDays(-1) > now)
        return askForTheDay(*moment, alarm.label);
    const auto same = std::ranges::find_if(service_.timers(), [&](const VeboTimer &one) {
        return one.kind == VeboTimer::Kind::alarm && one.fireDate == *moment &&
               (!alarm.label || one.label == alarm.label);
    });
    if (same != service_.timers().end())
        return confirmChange(TimerTexts::alarmSet(*same, now), "alarm.fill", Announce::yes);
    const VeboTimer set = service_.setAlarm(*moment, alarm.label);
    noteNewest(TimerTexts::alarmSet(set, now));
    const bool isRepeated = AlarmTime::isRepeated(alarm.day);
    return confirmChange(
        TimerTexts::alarmSet(set, now) +
            (isRepeated ? localized(" Non si ripete.", " It doesn't repeat.") : QString()),
        "alarm.fill", isRepeated ? Announce::yes : announce);
}

/// It rings on the nearer day, whatever becomes of the question.
DeedOutcome TimerSkill::askForTheDay(const QDateTime &later, const std::optional<QString> &label) {
    const VeboTimer today = service_.setAlarm(later.addDays(-1), label);
    const QString text = TimerTexts::setForToday(today);
    noteNewest(text);
    question_.ask(text, later.date(), [=, this] {
        service_.cancel([&](const VeboTimer &one) {
            return one.fireDate == today.fireDate && one.label == label;
        });
        perform(deed::Alarm{later.time().hour(), later.time().minute(), label,
                            later.date().toString(Qt::ISODate)},
                Announce::yes);
    });
    return {text};
}

QList<VeboTimer> TimerSkill::timersOf(const deed::CancelTimer &meant) const {
    QList<VeboTimer> timers = service_.timers();
    const auto isAlarm = [](const VeboTimer &timer) {
        return timer.kind == VeboTimer::Kind::alarm;
    };
    // "Cancel it" hardly means tomorrow's alarm while a timer runs.
    const bool isVague = !meant.label && !meant.alarm;
    const auto kind = isVague && !std::ranges::all_of(timers, isAlarm) ? false : meant.alarm;
    timers.removeIf([&](const VeboTimer &timer) { return kind && *kind != isAlarm(timer); });
    if (!meant.label)
        return timers;
    const QList<VeboTimer> named = called(*meant.label, timers, clock_.now());
    const bool isOnlyOne =
        timers.size() == 1 && !timers.first().label && !isTime(*meant.label, clock_.now());
    return named.isEmpty() && isOnlyOne ? timers : named;
}

QString TimerSkill::namesOf(const deed::CancelTimer &meant) const {
    return TimerTexts::names(timersOf(meant), clock_.now());
}

DeedOutcome TimerSkill::perform(const deed::CancelTimer &meant, Announce announce) {
    const QString done = localized("Annullato.", "Cancelled.");
    if (!meant.label && silence()) // the one that rings is meant, not those that still run
        return confirmChange(done, "timer", announce);
    const QList<VeboTimer> timers = timersOf(meant);
    if (timers.isEmpty() && meant.label &&
        !called(*meant.label, ringingTimers_, clock_.now()).isEmpty())
        return confirmChange(done, "timer", announce); // the first word has silenced it
    if (timers.isEmpty()) {
        const QString nothing =
            meant.label && !isEmpty()
                ? localized("Non trovo «%1». ", "I can't find “%1”. ").arg(*meant.label) +
                      TimerTexts::left(service_.timers(), clock_.now())
                : localized("Non c'è niente da annullare.", "There's nothing to cancel.");
        io_.confirm(nothing, "timer", Announce::yes); // a brain may have said otherwise
        return DeedOutcome::failed(nothing, DeedOutcome::Kind::notFound);
    }
    cancel(timers);
    if (meant.label || !meant.alarm || timers.size() > 1)
        return confirmChange(TimerTexts::cancelled(timers, clock_.now()), "timer", Announce::yes);
    return confirmChange(done, "timer", announce);
}

void TimerSkill::cancel(const QList<VeboTimer> &timers) {
    service_.cancel([&](const VeboTimer &timer) { return timers.contains(timer); });
    const auto undo = [this, timers] {
        service_.restore(timers);
        return ready(Result<>());
    };
    io_.history().add({History::Kind::deed, TimerTexts::cancelled(timers, clock_.now()), undo});
}

QString TimerSkill::cancelRunning() {
    const QList<VeboTimer> timers = timersOf({.alarm = false});
    if (!timers.isEmpty())
        cancel(timers);
    return TimerTexts::names(timers, clock_.now());
}

DeedOutcome TimerSkill::status() const {
    const QString text = TimerTexts::left(service_.timers(), clock_.now());
    return {text, text};
}

void TimerSkill::cancel(int id) {
    service_.cancel([&](const VeboTimer &timer) { return timer.id == id; });
}

} // namespace vebo
