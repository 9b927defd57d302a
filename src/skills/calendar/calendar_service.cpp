/*
 * Reads and changes events and reminders as iCalendar text, which the desktop keeps when it shares
 * its calendars and OwnCalendar keeps otherwise. Reading goes through read(), which first moves
 * Vebo's own entries to a shared calendar; reader() parses the text for the lists. Changes end in
 * write(), where an empty id stands for a new entry and an empty text for a removal. They hand
 * back a CalendarChange with the texts before and after, by which takeBack() can later restore the
 * entry. KOrganizer's entries come from a separate text and are merged into the lists.
 */
#include "skills/calendar/calendar_service.h"

#include <functional>

#include <QUuid>

#include "base/text.h"
#include "skills/calendar/calendar_reader.h"
#include "skills/calendar/calendar_text.h"
#include "skills/calendar/occurrences.h"
#include "skills/calendar/own_calendar.h"

namespace vebo {

namespace {

// Memory from icalcomponent_new() has to go back through the library's own function, not through
// delete.
struct Free {
    void operator()(icalcomponent *component) const { icalcomponent_free(component); }
};
using Component = std::unique_ptr<icalcomponent, Free>;

// A shared calendar gets its times in UTC, Vebo's own file gets wall-clock times.
CalendarText::Zone zoneOf(const Calendars &desktops) {
    return desktops.areShared() ? CalendarText::Zone::utc : CalendarText::Zone::wall;
}

} // namespace

bool CalendarService::requestAccess() const {
    return desktops_.areShared() || OwnCalendar::isAccessible();
}

QString CalendarService::place() const {
    if (desktops_.areShared())
        return localized("quello del desktop", "the desktop's");
    return desktops_.ofKOrganizer()
               ? localized("di Vebo; KOrganizer in lettura", "Vebo's own; KOrganizer's to read")
               : localized("di Vebo", "Vebo's own");
}

Task<Result<QByteArray>> CalendarService::read() {
    if (desktops_.areShared()) {
        const auto shared = co_await desktops_.read();
        // The flag stays set across the awaits, so a read() that comes in during the move doesn't
        // start a second one and returns what is shared so far.
        if (shared && !isTakingOver_) {
            isTakingOver_ = true;
            const auto taken = co_await takeOver(*shared);
            isTakingOver_ = false;
            // The flag is cleared before this exit, so the next read() tries the move again.
            if (!taken)
                co_return failure(taken.error().code, {}, taken.error().detail);
            // `shared` dates from before the move, so the calendar is read once more.
            co_return co_await desktops_.read();
        }
        // A failure is reported only while the desktop still shares; if that ended during the
        // await, Vebo's own calendar is read instead.
        if (shared || desktops_.areShared())
            co_return shared;
    }
    co_return OwnCalendar::read();
}

Task<Result<CalendarReader>> CalendarService::reader() {
    const QByteArray text = CO_TRY(co_await read());
    co_return CalendarReader::of(text);
}

/// What Vebo has kept by itself until now goes to where the user's programs see it.
Task<Result<>> CalendarService::takeOver(QByteArray shared) {
    const auto own = OwnCalendar::read();
    // An own calendar that can't be read counts as empty: nothing is moved and it isn't set aside.
    const auto entries = CalendarText::entries(own.value_or(QByteArray()));
    if (entries.isEmpty())
        co_return Result<>();
    for (const CalendarText::Entry &entry : entries) {
        // The mark must be in the id, because entries() tells Vebo's own entries in a shared
        // calendar by it.
        const QByteArray id = entry.id.toUtf8();
        const QByteArray marked =
            id.startsWith(CalendarText::ownMark) ? id : CalendarText::ownMark + id;
        // Skips what an earlier attempt has already written, so a move that broke off halfway goes
        // on with the rest.
        if (!shared.contains("UID:" + marked))
            CO_TRY(co_await desktops_.write({}, CalendarText::with(entry.text, "UID", marked)));
    }
    // Reached only when each write has succeeded, since CO_TRY leaves before it on a failure and
    // the own calendar then stays in place.
    OwnCalendar::setAside();
    co_return Result<>();
}

Task<Result<>> CalendarService::write(QString id, QByteArray entry) {
    if (desktops_.areShared())
        co_return co_await desktops_.write(id, entry);
    co_return OwnCalendar::write(id, entry);
}

Task<Result<QList<CalendarEntry>>> CalendarService::events(QDate first, QDate last) {
    QList<CalendarEntry> found = CO_TRY(co_await reader()).events(first, last);
    // KOrganizer's part is optional: if its text can't be parsed, the events found so far are
    // returned without an error.
    if (const auto other = CalendarReader::of(desktops_.ofKOrganizer().value_or(QByteArray())))
        found += other->events(first, last);
    std::ranges::sort(found, {}, &CalendarEntry::start);
    co_return found;
}

Task<Result<QList<CalendarEntry>>> CalendarService::reminders() {
    QList<CalendarEntry> all = CO_TRY(co_await entries());
    all.removeIf(std::not_fn(&CalendarEntry::isReminder));
    std::ranges::sort(all, {}, [](const CalendarEntry &one) {
        // A reminder without a start sorts as if it were due in the year 9999, behind the dated
        // ones.
        return one.start.value_or(QDate(9999, 1, 1).startOfDay());
    });
    co_return all;
}

Task<Result<QList<CalendarEntry>>> CalendarService::entries() {
    const bool isShared = desktops_.areShared();
    QList<CalendarEntry> all = CO_TRY(co_await reader()).entries();
    // In Vebo's own file each entry is its own, in a shared calendar only those whose id begins
    // with the mark.
    for (CalendarEntry &entry : all)
        entry.isOwn = !isShared || entry.id.startsWith(CalendarText::ownMark);
    if (const auto other = CalendarReader::of(desktops_.ofKOrganizer().value_or(QByteArray())))
        for (CalendarEntry &entry : other->entries()) {
            // change() searches only the text from read(), so an id that occurs only in
            // KOrganizer's calendar ends in notFound there.
            entry.isOnlyRead = true;
            all += entry;
        }
    co_return all;
}

QByteArray CalendarService::withTimes(QByteArray text, const CalendarEntry &entry) const {
    using namespace CalendarText;
    const auto zone = zoneOf(desktops_);
    // X-VEBO-ANNOUNCED is emptied with each new DUE, so that its value for the old time doesn't
    // carry over to the new one.
    if (entry.isReminder)
        return with(with(text, "X-VEBO-ANNOUNCED", {}), "DUE",
                    entry.start ? written(*entry.start, zone) : QByteArray());
    // iCalendar doesn't allow DURATION beside DTEND, and the old times may be dates or date-times,
    // so all three are cleared before the new ones are set. An event must have a start; only a
    // reminder may lack one.
    text = with(with(with(text, "DURATION", {}), "DTEND", {}), "DTSTART", {});
    if (!entry.isAllDay)
        return with(with(text, "DTEND", written(entry.end(), zone)), "DTSTART",
                    written(*entry.start, zone));
    const auto day = [](QDate day) { return day.toString("yyyyMMdd").toLatin1(); };
    const QDate first = entry.start->date();
    // The end date is exclusive: 2880 minutes from 3 May give 5 May, which covers the 3rd and the
    // 4th. The division drops a day that is only begun, so the minutes should be whole days.
    return with(with(text, "DTEND;VALUE=DATE", day(first.addDays(entry.minutes / (24 * 60)))),
                "DTSTART;VALUE=DATE", day(first));
}

Task<CalendarService::Changed> CalendarService::add(CalendarEntry entry) {
    const Component component(
        icalcomponent_new(entry.isReminder ? ICAL_VTODO_COMPONENT : ICAL_VEVENT_COMPONENT));
    const QString id = CalendarText::ownMark + QUuid::createUuid().toString(QUuid::WithoutBraces);
    icalcomponent_set_uid(component.get(), id.toUtf8().constData());
    icaltimetype now = toCalendar(clock_.now().toUTC());
    // iCalendar wants DTSTAMP in UTC; the time is converted above, and the zone marks it as such.
    now.zone = icaltimezone_get_utc_timezone();
    icalcomponent_set_dtstamp(component.get(), now);
    const QByteArray text = withTimes(
        CalendarText::titled(icalcomponent_as_ical_string(component.get()), entry.title), entry);
    CO_TRY(co_await write({}, text));
    // `before` stays empty, which makes takeBack() remove the entry.
    co_return CalendarChange{id, {}, text};
}

Task<CalendarService::Changed> CalendarService::change(QString id, Change change) {
    const QByteArray all = CO_TRY(co_await read());
    CalendarChange done{id, {}};
    // Several components can share one id, as a repeated event and its altered occurrences do. All
    // their texts are kept for takeBack(), but only the first is handed to `change`.
    for (const CalendarText::Entry &entry : CalendarText::entries(all))
        if (entry.id == id)
            done.before += entry.text;
    if (done.before.isEmpty())
        co_return failure(Error::Code::notFound, {}, "no such entry");
    done.after = change(done.before.first());
    CO_TRY(co_await write(id, done.after));
    co_return done;
}

Task<Result<>> CalendarService::takeBack(CalendarChange change) {
    const QByteArray all = CO_TRY(co_await read());
    const QList<CalendarText::Entry> entries = CalendarText::entries(all);
    const auto now = std::ranges::find(entries, change.id, &CalendarText::Entry::id);
    // Puts an entry back only while its text is still what the change left, so later edits aren't
    // overwritten.
    if (now != entries.end() && !CalendarText::haveSameTexts(now->text, change.after))
        co_return failure(Error::Code::refused,
                          localized("Non è più com'era: lo lascio così.",
                                    "It has changed: I'll leave it as it is."));
    // For an entry that had been added, value(0) is empty and the write removes it.
    if (now != entries.end())
        co_return co_await write(change.id, change.before.value(0));
    // The entry is gone, so its former texts are written as new ones; after an addition there are
    // none and nothing happens.
    for (const QByteArray &entry : std::as_const(change.before))
        CO_TRY(co_await write({}, entry));
    co_return Result<>();
}

Task<CalendarService::Changed> CalendarService::remove(CalendarEntry entry) {
    return change(entry.id, [](const QByteArray &) { return QByteArray(); });
}

// The lambda holds its own copy of the entry, because change() calls it only after an await.
Task<CalendarService::Changed> CalendarService::move(CalendarEntry entry) {
    return change(entry.id, [=, this](const QByteArray &text) { return withTimes(text, entry); });
}

Task<CalendarService::Changed> CalendarService::rename(CalendarEntry entry) {
    return change(entry.id,
                  [=](const QByteArray &text) { return CalendarText::titled(text, entry.title); });
}

Task<CalendarService::Changed> CalendarService::complete(CalendarEntry reminder) {
    return change(reminder.id, [](const QByteArray &text) {
        return CalendarText::with(text, "STATUS", "COMPLETED");
    });
}

} // namespace vebo
