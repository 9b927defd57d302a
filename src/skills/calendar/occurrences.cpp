#include "skills/calendar/occurrences.h"

namespace vebo {

namespace {

QDateTime fromSeconds(time_t seconds, const icaltimetype &kind) {
    const bool isOfTheWall = kind.is_date || (!kind.zone && !icaltime_is_utc(kind));
    const QDateTime moment = QDateTime::fromSecsSinceEpoch(seconds, Qt::UTC);
    return isOfTheWall ? QDateTime(moment.date(), moment.time()) : moment.toLocalTime();
}

int wholeDays(const icaltimetype &start, const icaltimetype &end) {
    if (icaltime_is_null_time(end))
        return 1;
    return std::max(1, icaldurationtype_as_int(icaltime_subtract(end, start)) / (24 * 3600));
}

/// From one moment that libical must try for a rule to the next; a day at most.
qint64 seconds(const icalrecurrencetype &rule) {
    const int unit = rule.freq == ICAL_SECONDLY_RECURRENCE   ? 1
                     : rule.freq == ICAL_MINUTELY_RECURRENCE ? 60
                     : rule.freq == ICAL_HOURLY_RECURRENCE   ? 3600
                                                             : 24 * 3600;
    return qint64(unit) * std::max<int>(rule.interval, 1);
}

/// The same rule, ending at `to` at the latest.
icalrecurrencetype endingAt(icalrecurrencetype rule, const icaltimetype &start,
                            const QDateTime &to) {
    if (icaltime_is_null_time(rule.until) || fromCalendar(rule.until) > to)
        rule.until = toCalendar(to);
    int left = std::exchange(rule.count, 0); // libical takes no rule with a count and an end
    icalrecur_iterator *matches = left > 0 ? icalrecur_iterator_new(rule, start) : nullptr;
    if (!matches)
        return rule;
    icaltimetype match = icalrecur_iterator_next(matches);
    while (--left > 0 && !icaltime_is_null_time(match))
        match = icalrecur_iterator_next(matches);
    icalrecur_iterator_free(matches);
    if (!icaltime_is_null_time(match))
        rule.until = match;
    return rule;
}

/// For an event that comes every second: it comes every day.
icalrecurrencetype onceADay(icalrecurrencetype rule, const icaltimetype &start) {
    if (const int left = std::exchange(rule.count, 0); left > 0)
        rule.until = toCalendar(fromCalendar(start).addSecs(qint64(left) * seconds(rule)));
    rule.freq = ICAL_DAILY_RECURRENCE;
    rule.interval = 1;
    rule.by_second[0] = rule.by_minute[0] = rule.by_hour[0] = ICAL_RECURRENCE_ARRAY_MAX;
    return rule;
}

/// libical looks for a rule's next match through all years to come, also when there is none, and a
/// rule may have too many steps even up to the end of these days.
void limitRules(icalcomponent *event, const QDateTime &from, const QDateTime &to) {
    constexpr qint64 mostSteps = 50'000;
    const icaltimetype start = icalcomponent_get_dtstart(event);
    QList<icalproperty *> properties;
    for (const icalproperty_kind kind : {ICAL_RRULE_PROPERTY, ICAL_EXRULE_PROPERTY})
        for (auto *one = icalcomponent_get_first_property(event, kind); one;
             one = icalcomponent_get_next_property(event, kind))
            properties += one;
    for (icalproperty *property : properties) {
        icalrecurrencetype rule = icalvalue_get_recur(icalproperty_get_value(property));
        const QDateTime first = rule.count > 0 ? fromCalendar(start) : from;
        if (first.secsTo(to) / seconds(rule) > mostSteps)
            rule = onceADay(rule, start);
        icalproperty_set_value(property, icalvalue_new_recur(endingAt(rule, start, to)));
    }
}

} // namespace

icaltimetype toCalendar(const QDateTime &moment) {
    const QDate date = moment.date();
    const QTime time = moment.time();
    icaltimetype result = icaltime_null_time();
    result.year = date.year();
    result.month = date.month();
    result.day = date.day();
    result.hour = time.hour();
    result.minute = time.minute();
    result.second = time.second();
    return result;
}

QDateTime fromCalendar(const icaltimetype &time) {
    return fromSeconds(icaltime_as_timet_with_zone(time, time.zone), time);
}

QList<CalendarEntry> occurrences(icalcomponent *event, QDate first, QDate last) {
    struct Found {
        icaltimetype start;
        icaltimetype end;
        QString title;
        QList<CalendarEntry> all;
    } found{icalcomponent_get_dtstart(event),
            icalcomponent_get_dtend(event),
            QString::fromUtf8(icalcomponent_get_summary(event)),
            {}};
    const auto add = [](icalcomponent *, icaltime_span *span, void *data) {
        auto &[start, end, title, all] = *static_cast<Found *>(data);
        const bool isAllDay = start.is_date; // whose span is a day too long when it tells its end
        all += {.title = title,
                .start = fromSeconds(span->start, start),
                .isAllDay = isAllDay,
                .minutes =
                    isAllDay ? 24 * 60 * wholeDays(start, end) : int(span->end - span->start) / 60};
    };
    const QDateTime from = first.addDays(-1).startOfDay(), to = last.addDays(2).startOfDay();
    limitRules(event, from, to);
    icalcomponent_foreach_recurrence(event, toCalendar(from), toCalendar(to), add, &found);
    return found.all;
}

} // namespace vebo
