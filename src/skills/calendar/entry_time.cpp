/*
 * Works out the new time, length or title of an entry from what the user said. First the wish is
 * read as a moment, which stays empty if nothing is to move; then a copy of the entry is moved,
 * shifted, and given its new title or length, in this order. Nothing is written to the calendar
 * here.
 */
#include "skills/calendar/entry_time.h"

#include "language/new_moment.h"

namespace vebo {

using EntryTime::wholeDay;

/// Who moves a thing to a moment that is over tells when it was.
static QDateTime movedTo(const When &when, const QDateTime &now) {
    // Without a time, the day must be set, as it is read unchecked.
    const auto moment = NewMoment::of(when, now);
    return moment ? moment->at : when.time ? when.moment(now) : when.day->startOfDay();
}

/// "Until one" is the next one after the start, and a holiday ends with its last day.
std::optional<int> EntryTime::minutesUntil(const QString &said, const CalendarEntry &entry,
                                           const QDateTime &now) {
    const auto end = When::of(said, now);
    // An event with a time needs an hour to end at, and one for whole days needs a day.
    if (!end || !entry.start || (!entry.isAllDay && !end->time) || (entry.isAllDay && !end->day))
        return std::nullopt;
    const qint64 days = end->day ? entry.day().daysTo(*end->day) : 0;
    // Both ends count: from March 9 until March 11 is three days. A day before the start gives
    // nothing.
    if (entry.isAllDay)
        return days >= 0 ? std::optional(int(days + 1) * wholeDay) : std::nullopt;
    // A bare hour may mean either half of the day, so it recurs every twelve hours: from 11:00
    // "until one" gives 120 minutes. Adding a whole day first keeps the remainder from being
    // negative, and an end equal to the start means a full turn.
    const int turn = end->isBare ? wholeDay / 2 : wholeDay;
    const int minutes = (entry.start->time().secsTo(*end->time) / 60 + wholeDay) % turn;
    return minutes > 0 ? minutes : turn;
}

/// "At ten" for what was at six in the evening is rather in the morning, and "at seven" isn't.
static QTime usualNear(QTime before) {
    const int noon = 13 * 3600, seconds = before.msecsSinceStartOfDay() / 1000;
    // Halfway between the old time and 13:00: for 18:00 that is 15:30, which is nearer to 10:00
    // than to 22:00, but nearer to 19:00 than to 7:00.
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

CalendarEntry EntryTime::moved(CalendarEntry entry, When when, const QDateTime &now) {
    // A new time alone keeps the old day.
    if (entry.start && !when.day)
        when.day = entry.start->date();
    if (entry.start && !entry.isAllDay)
        when = {when.day, when.time && !when.isPart ? hourInPlaceOf(entry.start->time(), when,
                                                                    usualNear(entry.start->time()))
                                                    : when.timeLike(entry.start->time())};
    // A time turns a whole-day event into one of an hour, or it would keep its length of days.
    // This must come before the flag is cleared below.
    if (entry.isAllDay && when.time)
        entry.minutes = 60;
    entry.isAllDay = entry.isAllDay && !when.time && !entry.isReminder;
    entry.start = entry.isAllDay ? when.day->startOfDay() : movedTo(when, now);
    return entry;
}

/// "An hour longer" moves nothing.
std::optional<When> EntryTime::wanted(const deed::ChangeEntry &wish, const QDateTime &now) {
    // A new title isn't read as a time, even if it sounds like one.
    const bool isSameTime =
        wish.isName || (wish.change.isEmpty() && (wish.minutes || wish.until || wish.minutesLater));
    return isSameTime ? When() : When::of(wish.change, now);
}

CalendarEntry EntryTime::changed(const CalendarEntry &entry, const deed::ChangeEntry &wish,
                                 When when, const QDateTime &now) {
    // An empty When moves nothing; the shift and the length below still apply.
    CalendarEntry next = when.day || when.time ? moved(entry, when, now) : entry;
    // Whole-day events shift by full days, so 1500 minutes later is one day later.
    if (next.start)
        next.start = next.isAllDay ? next.start->addDays(wish.minutesLater / wholeDay)
                                   : next.start->addSecs(wish.minutesLater * 60);
    // One of these applies, the title first. For whole days a length is rounded up, 1500 minutes
    // to two days. An end is measured from the start as already moved, and if it can't be
    // understood the length stays.
    if (wish.isName)
        next.title = wish.change;
    else if (wish.minutes && next.isAllDay)
        next.minutes = (*wish.minutes + wholeDay - 1) / wholeDay * wholeDay;
    else if (wish.minutes)
        next.minutes = std::max(*wish.minutes, 1);
    else if (wish.until)
        next.minutes = minutesUntil(*wish.until, next, now).value_or(next.minutes);
    return next;
}

} // namespace vebo
