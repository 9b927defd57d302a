#include "skills/calendar/entry_time.h"

#include <QRegularExpression>

#include "language/day_phrase.h"
#include "skills/timers/alarm_time.h"

namespace vebo {

using EntryTime::wholeDay;

static const QTime usualTime(9, 0);

/// A reminder for a day without a time is due in its morning or, after that, at the next full hour.
static QDateTime dueMoment(const When &when, const QDateTime &now) {
    if (when.time)
        return when.moment(now);
    const QDateTime usual(*when.day, usualTime);
    return usual > now ? usual : QDateTime(now.date(), QTime(now.time().hour(), 0)).addSecs(3600);
}

/// "Until one" is the next one after the start.
static int minutesUntil(const When &end, QTime start) {
    const int turn = end.isBare ? wholeDay / 2 : wholeDay;
    const int minutes = (start.secsTo(*end.time) / 60 + wholeDay) % turn;
    return minutes > 0 ? minutes : turn;
}

/// "At ten" for what was at six in the evening is rather in the morning, and "at seven" isn't.
static QTime usualNear(QTime before) {
    const int noon = 13 * 3600, seconds = before.msecsSinceStartOfDay() / 1000;
    return QTime(0, 0).addSecs((seconds + noon) / 2);
}

When EntryTime::of(const CalendarEntry &entry) {
    When when;
    if (entry.start)
        when.day = entry.start->date();
    if (entry.start && !entry.isAllDay)
        when.time = entry.start->time();
    return when;
}

std::optional<QString> EntryTime::repetitionIn(const QString &due) {
    static const QRegularExpression time(R"(\s*\d\d?:\d\d(?: [ap]m)?\z)");
    const QString days = QString(due).remove(time);
    return AlarmTime::isRepeated(days) ? std::optional(days) : std::nullopt;
}

std::optional<QDateTime> EntryTime::due(const QString &said, const QDateTime &now) {
    if (const auto days = repetitionIn(said)) {
        const auto when = When::of(said.sliced(days->size()), now);
        const QTime time = when ? when->time.value_or(usualTime) : usualTime;
        return AlarmTime::of({time.hour(), time.minute(), {}, days}, now);
    }
    const auto when = When::of(said, now);
    const auto days = when ? std::nullopt : DayPhrase::parse(said, now.date()); // "next week"
    if (!when && !days)
        return std::nullopt;
    return dueMoment(when ? *when : When{days->first}, now);
}

CalendarEntry EntryTime::moved(CalendarEntry entry, When when, const QDateTime &now) {
    if (entry.start && !when.day)
        when.day = entry.start->date();
    if (entry.start && !entry.isAllDay)
        when = {when.day,
                when.time ? when.timeNear(usualNear(entry.start->time())) : entry.start->time()};
    if (entry.isAllDay && when.time)
        entry.minutes = 60;
    entry.isAllDay = entry.isAllDay && !when.time && !entry.isReminder;
    entry.start = entry.isAllDay ? when.day->startOfDay() : dueMoment(when, now);
    return entry;
}

/// "An hour longer" moves nothing.
std::optional<When> EntryTime::wanted(const deed::ChangeEntry &wish, const QDateTime &now) {
    const bool isSameTime =
        wish.isName || (wish.change.isEmpty() && (wish.minutes || wish.until || wish.minutesLater));
    return isSameTime ? When() : When::of(wish.change, now);
}

CalendarEntry EntryTime::changed(const CalendarEntry &entry, const deed::ChangeEntry &wish,
                                 When when, const QDateTime &now) {
    const auto until = wish.until ? When::of(*wish.until, now) : std::nullopt;
    CalendarEntry next = when.day || when.time ? moved(entry, when, now) : entry;
    if (next.start)
        next.start = next.isAllDay ? next.start->addDays(wish.minutesLater / wholeDay)
                                   : next.start->addSecs(wish.minutesLater * 60);
    if (wish.isName)
        next.title = wish.change;
    else if (wish.minutes && next.isAllDay)
        next.minutes = (*wish.minutes + wholeDay - 1) / wholeDay * wholeDay;
    else if (wish.minutes)
        next.minutes = std::max(*wish.minutes, 1);
    else if (until && until->time && next.start && !next.isAllDay)
        next.minutes = minutesUntil(*until, next.start->time());
    return next;
}

} // namespace vebo
