/*
 * Turns a clock time, an optional day and the present moment into the moment an alarm rings.
 * Without a day the next such time counts, repeated days are searched one by one, and other days
 * must lie ahead.
 */
#include "skills/timers/alarm_time.h"

#include "language/repeated_days.h"
#include "language/vocabulary/time.h"
#include "language/when.h"

namespace vebo::AlarmTime {

QDateTime next(QTime time, const QDateTime &now) {
    const QDateTime today = existingMoment(now.date(), time);
    // A time that is exactly now counts as past and moves to tomorrow.
    return today > now ? today : existingMoment(now.date().addDays(1), time);
}

bool isRepeated(const std::optional<QString> &day) {
    return day && repeatedDays(Request(*day).words());
}

bool mayMeanToday(const std::optional<QString> &day, const QDateTime &now) {
    const int *distance = day ? meaningOf(*day, V::daysFromToday) : nullptr;
    return distance && *distance == 1 && isNight(now);
}

bool isNight(const QDateTime &now) {
    return now.time() < QTime(4, 0);
}

std::optional<QDateTime> of(const deed::Alarm &request, const QDateTime &now) {
    const QTime time(request.hour, request.minute);
    // Asked at 10:00 for 7:30, this compares 7:30 tomorrow with 19:30 today and takes the earlier.
    // Adding twelve hours wraps around at midnight.
    if (!request.day)
        return request.mayBeAfternoon
                   ? std::min(next(time, now), next(time.addSecs(12 * 3600), now))
                   : next(time, now);
    if (const auto days = repeatedDays(Request(*request.day).words())) {
        QDateTime rings = next(time, now);
        while (!days->test(size_t(rings.date().dayOfWeek())))
            rings = existingMoment(rings.date().addDays(1), time);
        return rings;
    }
    const auto when = When::of(*request.day + time.toString(" HH:mm"), now);
    const QDateTime rings = when && when->day ? existingMoment(*when->day, time) : QDateTime();
    // An invalid QDateTime sorts before every valid one, so a day that wasn't understood gives
    // nothing too.
    return rings > now ? std::optional(rings) : std::nullopt;
}

} // namespace vebo::AlarmTime
