/*
 * Builds the sentences and phrases with which timers and alarms are confirmed, listed, announced
 * and named, in the user's language. The functions keep no state: the timer and the current time
 * come in as arguments, the language from userLanguage(). Small phrases go into larger ones:
 * duration() and atTime() feed moment(), which feeds rings() and name(), and those feed the lists
 * in others() and names(). Whole sentences end in a period, while the phrases from duration(),
 * name() and rings() carry none, so they can stand in the middle of a sentence.
 */
#include "skills/timers/timer_texts.h"

#include "base/enumeration.h"
#include "base/stable_sort.h"
#include "language/calendar_formatting.h"
#include "language/new_moment.h"

namespace vebo::TimerTexts {

namespace {

QString atTime(const VeboTimer &timer) {
    return CalendarFormatting::at(timer.fireDate.time(), userLanguage());
}

QString weekday(QDate day) {
    return localeOf(userLanguage()).dayName(day.dayOfWeek());
}

// At night "tomorrow" could mean the day that has already begun or the one after it, so an alarm
// on the next date is called by its weekday.
QString day(const VeboTimer &alarm, const QDateTime &now) {
    if (NewMoment::isNight(now) && alarm.fireDate.date() == now.date().addDays(1))
        return weekday(alarm.fireDate.date());
    return CalendarFormatting::relativeDay(alarm.fireDate.date(), now.date(), userLanguage());
}

// Ends the sentence in exactly one period, after the label if there is one. moved() relies on this
// when it cuts off the last character to go on with the sentence.
QString labelled(const QString &text, const VeboTimer &timer) {
    return text + (timer.label ? ": " + *timer.label : QString()) + '.';
}

// An alarm has no countdown: it is told by its time, in the same words as when it was set.
QString left(const VeboTimer &timer, const QDateTime &now) {
    if (timer.kind == VeboTimer::Kind::alarm)
        return alarmSet(timer, now);
    // Rounds up to whole seconds, so a timer with 59.2 seconds to go is told as 60, which is "1
    // minute".
    int seconds = int((now.msecsTo(timer.fireDate) + 999) / 1000);
    // Above an hour the seconds are dropped by rounding up to whole minutes: 3601 becomes 3660, "1
    // hour and 1 minute". Exactly 3600 stays as it is.
    if (seconds > 3600)
        seconds = (seconds + 59) / 60 * 60;
    // Italian needs the singular verb when a single unit is told: "Manca 1 minuto", but "Mancano 2
    // minuti". This looks at the rounded value, since that is the one that is spoken.
    const bool isOne = seconds == 1 || seconds == 60 || seconds == 3600;
    const QString text =
        isOne ? localized("Manca %1", "%1 left") : localized("Mancano %1", "%1 left");
    return labelled(text.arg(duration(seconds)), timer);
}

} // namespace

// Units that are zero are left out: 5400 gives 1 hour and 30 minutes, 3605 gives 1 hour and 5
// seconds. Hours are the largest unit, so 90000 is told as 25 hours.
QString duration(int seconds) {
    const struct {
        int count;
        Text one, many;
    } units[] = {{seconds / 3600, {"ora", "hour"}, {"ore", "hours"}},
                 {seconds / 60 % 60, {"minuto", "minute"}, {"minuti", "minutes"}},
                 {seconds % 60, {"secondo", "second"}, {"secondi", "seconds"}}};
    QStringList parts;
    for (const auto &[count, one, many] : units)
        if (count > 0)
            parts += QString::number(count) + ' ' + localized(count == 1 ? one : many);
    return enumeration(parts, userLanguage());
}

// The timer must have a duration, since it is dereferenced here.
QString started(const VeboTimer &timer) {
    return labelled(
        localized("Timer di %1 avviato", "Timer set for %1").arg(duration(*timer.duration)), timer);
}

QString alarmSet(const VeboTimer &alarm, const QDateTime &now) {
    const QTime time = alarm.fireDate.time();
    const bool isNext = alarm.fireDate == nextTime(time, now);
    const bool isInTheMorning = time.hour() > 0 && time.hour() < 12;
    // A morning time may be taken for the one 12 hours later if that comes first. At 14:00 an
    // alarm for 7:00 tomorrow is mistakable, because 19:00 is still to come today; at 22:00 it
    // isn't, because 7:00 comes before the next 19:00. Times from 0:00 to 0:59 and from noon on
    // don't count as morning.
    const bool isMistakable =
        isInTheMorning && nextTime(time.addSecs(12 * 3600), now) < alarm.fireDate;
    if (isNext && !isMistakable)
        return labelled(userLanguage() == Language::italian
                            ? "Sveglia " + atTime(alarm)
                            : "Alarm set for " + CalendarFormatting::time(time),
                        alarm);
    // An alarm that is the next of its time gets here only when it is mistakable, hence the added
    // morning. For one on a later day, the day alone is enough.
    return labelled(
        localized("Sveglia %1 %2", "Alarm set for %1 %2").arg(day(alarm, now), atTime(alarm)) +
            (isNext ? localized(" di mattina", " in the morning") : QString()),
        alarm);
}

QString setForToday(const VeboTimer &alarm) {
    return localized("Sveglia oggi, %1, %2.", "Alarm set for today, %1, %2.")
        .arg(weekday(alarm.fireDate.date()), atTime(alarm));
}

QString left(const QList<VeboTimer> &timers, const QDateTime &now) {
    if (timers.isEmpty())
        return localized("Nessun timer attivo.", "No timers running.");
    // Each entry is a whole sentence with its own period, so a space between them will do.
    return textsOf(timers, [now](const VeboTimer &one) { return left(one, now); }).join(' ');
}

QString fired(const VeboTimer &timer, const QDateTime &now) {
    QString text = localized("Tempo scaduto", "Time's up");
    if (timer.kind == VeboTimer::Kind::alarm) {
        const QTime time = timer.fireDate.time();
        // Up to 59 seconds after its time an alarm is still announced with that time as the
        // present one. From 60 seconds on that would be untrue, so it is told as past. Timers keep
        // the same words however late they are.
        const bool isLate = timer.fireDate.secsTo(now) >= 60;
        if (isLate)
            text =
                localized("Questa era la sveglia %1", "That was your alarm for %1")
                    .arg(userLanguage() == Language::italian ? CalendarFormatting::italianOf(time)
                                                             : CalendarFormatting::time(time));
        else // "wake me in 8 hours" named no time
            text = (timer.duration ? text : localized("Sveglia", "Alarm")) + ": " +
                   CalendarFormatting::itIs(time, userLanguage());
    }
    return labelled(text, timer);
}

// The wording of fired() already covers an alarm that is past its time. For a timer "Time's up"
// wouldn't say since when, so the clock time is given.
QString rungOut(const VeboTimer &timer, const QDateTime &now) {
    if (timer.kind == VeboTimer::Kind::alarm)
        return fired(timer, now);
    return labelled(localized("Il timer è scaduto %1", "The timer was up %1").arg(atTime(timer)),
                    timer);
}

// Rounds up: 61 seconds count as 2 minutes, 60 as 1. One that is due or overdue still counts as 1,
// so that nobody is told "in 0 minutes".
int minutesLeft(const VeboTimer &timer, const QDateTime &now) {
    return std::max(int(now.secsTo(timer.fireDate) + 59) / 60, 1);
}

// A timer is told in whole minutes, never seconds: 3700 seconds make 62 minutes, so "in 1 hour and
// 2 minutes".
static QString moment(const VeboTimer &timer, const QDateTime &now) {
    return timer.kind == VeboTimer::Kind::alarm
               ? day(timer, now) + ' ' + atTime(timer)
               : localized("tra %1", "in %1").arg(duration(60 * minutesLeft(timer, now)));
}

// A timer without a label needs a word to stand for it, as in "one in 3 minutes". An alarm can
// begin with its day.
QString rings(const VeboTimer &timer, const QDateTime &now) {
    const QString unnamed =
        timer.kind == VeboTimer::Kind::alarm ? QString() : localized("uno ", "one ");
    return (timer.label ? *timer.label + ' ' : unnamed) + moment(timer, now);
}

// A timer without a label is told by the length it was set for and not by what is left, so its
// name doesn't change as time passes. An alarm's name does depend on now, through its day.
QString name(const VeboTimer &timer, const QDateTime &now) {
    const QString label = timer.label ? localized(" «%1»", " “%1”").arg(*timer.label) : QString();
    if (timer.kind == VeboTimer::Kind::alarm)
        return localized("la sveglia%1 di %2", "the alarm%1 for %2").arg(label, moment(timer, now));
    return localized("il timer", "the timer") +
           (timer.label ? label
                        : localized(" di %1", " for %1").arg(duration(timer.duration.value_or(0))));
}

QString names(const QList<VeboTimer> &timers, const QDateTime &now) {
    return enumeration(textsOf(timers, [&](const VeboTimer &one) { return name(one, now); }),
                       userLanguage());
}

QString others(QList<VeboTimer> timers, const VeboTimer &about, const QDateTime &now) {
    constexpr qsizetype most = 3;
    // Counts the differences: 0 for the same date and label, 1 if one of them differs, 2 if both
    // do. Case is ignored, and a missing label equals an empty one.
    const auto isUnlike = [&](const VeboTimer &one) { // else it may be the same, set anew
        return (one.fireDate.date() != about.fireDate.date()) +
               (one.label.value_or("").compare(about.label.value_or(""), Qt::CaseInsensitive) != 0);
    };
    // The sort has to be stable so that timers with the same count keep the order in which they
    // came. The list is a copy, so the caller's own order isn't touched.
    stableSort(timers, isUnlike);
    // Three are all told, but of four only two, followed by "2 more". So the rest is at least two,
    // which the plural "altre" needs, and the list never has more than three parts.
    const qsizetype told = timers.size() > most ? most - 1 : timers.size();
    QStringList names =
        textsOf(timers.first(told), [&](const VeboTimer &one) { return rings(one, now); });
    if (timers.size() > told)
        names += localized("altre %1", "%1 more").arg(timers.size() - told);
    return enumeration(names, userLanguage());
}

// The old day is added only for an alarm without a duration that has gone to another date. The
// period of the first sentence is cut off so that the addition can follow it.
QString moved(const VeboTimer &timer, const VeboTimer &before, const QDateTime &now) {
    const QString told = left({timer}, now);
    return timer.duration || timer.fireDate.date() == before.fireDate.date()
               ? told
               : told.chopped(1) + localized(", invece di %1 %2.", ", instead of %1 %2.")
                                       .arg(day(before, now), atTime(before));
}

} // namespace vebo::TimerTexts
