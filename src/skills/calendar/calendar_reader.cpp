/*
 * Turns iCalendar text into entries, with libical doing the parsing. of() makes a reader that owns
 * the parsed tree; the other functions borrow pointers into it. events() spreads repeated events
 * over a range of days and leaves out occurrences that were moved or cancelled. entries() lists
 * each event and reminder once, without spreading it.
 */
#include "skills/calendar/calendar_reader.h"

#include "skills/calendar/occurrences.h"

namespace vebo {

namespace {

/// All components of a kind, also those of a calendar within the text.
QList<icalcomponent *> components(icalcomponent *parent, icalcomponent_kind kind) {
    // Gathered into a list before anyone works on them, since libical keeps the place of such a
    // walk in the parent itself. The pointers belong to the tree and must not be freed.
    QList<icalcomponent *> all;
    for (auto *one = icalcomponent_get_first_component(parent, ICAL_ANY_COMPONENT); one;
         one = icalcomponent_get_next_component(parent, ICAL_ANY_COMPONENT)) {
        if (icalcomponent_isa(one) == kind)
            all += one;
        else if (icalcomponent_isa(one) == ICAL_VCALENDAR_COMPONENT)
            all += components(one, kind);
    }
    return all;
}

bool isOver(icalcomponent *component) {
    const icalproperty_status status = icalcomponent_get_status(component);
    return status == ICAL_STATUS_CANCELLED || status == ICAL_STATUS_COMPLETED;
}

bool has(icalcomponent *component, icalproperty_kind property) {
    return icalcomponent_get_first_property(component, property);
}

bool isReplacement(icalcomponent *event) {
    return has(event, ICAL_RECURRENCEID_PROPERTY);
}

/// The occurrences that have an entry of their own, since they were moved or cancelled: the
/// identifier of each repeated event, and when they would have begun.
QMultiHash<QByteArray, QDateTime> replaced(const QList<icalcomponent *> &events) {
    // One identifier can have several replacements, hence the multi-hash.
    QMultiHash<QByteArray, QDateTime> all;
    for (icalcomponent *event : events)
        if (isReplacement(event))
            all.insert(icalcomponent_get_uid(event),
                       fromCalendar(icalcomponent_get_recurrenceid(event)));
    return all;
}

} // namespace

Result<CalendarReader> CalendarReader::of(const QByteArray &text) {
    // A text without the closing line is refused before parsing, so a calendar cut off on the way
    // doesn't pass for a shorter one.
    icalcomponent *const calendar =
        text.contains("END:VCALENDAR") ? icalparser_parse_string(text.constData()) : nullptr;
    if (!calendar)
        return failure(Error::Code::invalid, {}, "not a calendar");
    // The reader takes over the tree, with the function that frees it.
    return CalendarReader({calendar, icalcomponent_free});
}

QList<CalendarEntry> CalendarReader::events(QDate first, QDate last) const {
    QList<CalendarEntry> found;
    const QList<icalcomponent *> events = components(calendar_.get(), ICAL_VEVENT_COMPONENT);
    // Taken from all events, before the cancelled ones are skipped: a cancelled replacement still
    // has to remove the occurrence it stands for.
    const auto elsewhere = replaced(events);
    for (icalcomponent *event : events) {
        if (isOver(event))
            continue;
        for (const CalendarEntry &one : occurrences(event, first, last)) {
            // If a weekly meeting moves from Monday to Tuesday, the series still yields Monday,
            // which is dropped here. Tuesday comes from the replacement's own entry.
            if (!isReplacement(event) &&
                elsewhere.contains(icalcomponent_get_uid(event), *one.start))
                continue;
            // A party until midnight is on its first day alone, a holiday on each of its days.
            if (one.day() <= last && one.lastDay() >= first)
                found += one;
        }
    }
    return found;
}

QList<CalendarEntry> CalendarReader::entries() const {
    QList<CalendarEntry> all;
    for (const auto kind : {ICAL_VEVENT_COMPONENT, ICAL_VTODO_COMPONENT})
        for (icalcomponent *one : components(calendar_.get(), kind)) {
            // A replacement shares the identifier of its series, so listing it would give that
            // identifier twice.
            if (isOver(one) || isReplacement(one))
                continue;
            CalendarEntry entry{.id = QString::fromUtf8(icalcomponent_get_uid(one)),
                                .title = QString::fromUtf8(icalcomponent_get_summary(one)),
                                .isReminder = kind == ICAL_VTODO_COMPONENT,
                                .isRepeated =
                                    has(one, ICAL_RRULE_PROPERTY) || has(one, ICAL_RDATE_PROPERTY)};
            // A reminder counts from when it is due, an event from its beginning.
            const icaltimetype start =
                entry.isReminder ? icalcomponent_get_due(one) : icalcomponent_get_dtstart(one);
            entry.isAllDay = start.is_date;
            // Without a date the start stays unset. A reminder with a date but no time gets 32,400
            // seconds added, which puts it nine hours into its day.
            if (!icaltime_is_null_time(start))
                entry.start =
                    fromCalendar(start).addSecs(entry.isReminder && entry.isAllDay ? 9 * 3600 : 0);
            // The mark is looked for in the text of the component; the line break before it makes
            // sure that it begins a line. For events the length is kept in whole minutes, so 90
            // seconds become 1.
            if (entry.isReminder)
                entry.isAnnounced = QByteArray(icalcomponent_as_ical_string(one))
                                        .contains("\nX-VEBO-ANNOUNCED:TRUE");
            else
                entry.minutes = icaldurationtype_as_int(icalcomponent_get_duration(one)) / 60;
            all += entry;
        }
    return all;
}

} // namespace vebo
