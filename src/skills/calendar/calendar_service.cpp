#include "skills/calendar/calendar_service.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <QUuid>

#include "base/vebo_files.h"
#include "skills/calendar/occurrences.h"

namespace vebo {

namespace {

struct Free {
    void operator()(icalcomponent *component) const { icalcomponent_free(component); }
};
using Component = std::unique_ptr<icalcomponent, Free>;

QString path() {
    return VeboFiles::path("calendar.ics");
}

Component parsed(const QByteArray &text) {
    return Component(icalparser_parse_string(text.constData()));
}

/// All components of a kind, also those of a calendar within the file.
QList<icalcomponent *> components(icalcomponent *parent, icalcomponent_kind kind) {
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

bool isReplacement(icalcomponent *event) {
    return icalcomponent_get_first_property(event, ICAL_RECURRENCEID_PROPERTY);
}

/// The occurrences that have an entry of their own, since they were moved or cancelled: the
/// identifier of each repeated event, and when they would have begun.
QMultiHash<QByteArray, QDateTime> replaced(const QList<icalcomponent *> &events) {
    QMultiHash<QByteArray, QDateTime> all;
    for (icalcomponent *event : events)
        if (isReplacement(event))
            all.insert(icalcomponent_get_uid(event),
                       fromCalendar(icalcomponent_get_recurrenceid(event)));
    return all;
}

/// What the file holds now: other programs may write to it too.
Result<QByteArray> read() {
    QFile file(path());
    if (file.exists() && !file.open(QFile::ReadOnly))
        return failure(Error::Code::refused, file.errorString(), path());
    const QByteArray text = file.isOpen() ? file.readAll() : QByteArray();
    if (text.isEmpty())
        return "BEGIN:VCALENDAR\r\nVERSION:2.0\r\nPRODID:-//Vebo//EN\r\nEND:VCALENDAR\r\n";
    if (!text.contains("END:VCALENDAR") || !parsed(text))
        return failure(Error::Code::invalid, {}, path());
    return text;
}

QByteArray written(icalcomponent *component) {
    return icalcomponent_as_ical_string(component);
}

/// The event or reminder with "NAME:value", in place of what it said under that name.
QString withProperty(QString component, const char *name, const QByteArray &value) {
    component.remove(QRegularExpression(QString("(?m)^") + name + R"([:;].*\n(?:[ \t].*\n)*)"));
    return component.insert(
        component.indexOf('\n') + 1,
        QString("%1:%2\r\n").arg(QLatin1StringView(name), QString::fromLatin1(value)));
}

/// Marks what Vebo has written, in its identifier.
constexpr QLatin1StringView ownMark("vebo-");

} // namespace

bool CalendarService::requestAccess() const {
    const QFileInfo file(path());
    return file.exists() ? file.isReadable() && file.isWritable()
                         : QFileInfo(file.path()).isWritable();
}

Result<QList<CalendarEvent>> CalendarService::events(QDate first, QDate last) const {
    QList<CalendarEvent> found;
    const Component calendar = parsed(TRY(read()));
    const QList<icalcomponent *> events = components(calendar.get(), ICAL_VEVENT_COMPONENT);
    const auto elsewhere = replaced(events);
    for (icalcomponent *event : events) {
        if (isOver(event))
            continue;
        for (const CalendarEvent &one : occurrences(event, first, last)) {
            if (!isReplacement(event) &&
                elsewhere.contains(icalcomponent_get_uid(event), one.start))
                continue;
            // A party until midnight is on its first day alone, a holiday on each of its days.
            const QDate lastDay = one.isAllDay ? one.end.date().addDays(-1) : one.start.date();
            if (one.start.date() <= last && lastDay >= first)
                found += one;
        }
    }
    std::ranges::sort(found, {}, &CalendarEvent::start);
    return found;
}

Result<> CalendarService::addEvent(const QString &title, const QDateTime &start, int minutes) {
    const Component event(icalcomponent_new(ICAL_VEVENT_COMPONENT));
    icalcomponent_set_dtstart(event.get(), toCalendar(start));
    icalcomponent_set_dtend(event.get(), toCalendar(start.addSecs(60 * minutes)));
    return add(event.get(), title);
}

Result<> CalendarService::addEvent(const QString &title, QDate day) {
    const Component event(icalcomponent_new(ICAL_VEVENT_COMPONENT));
    icaltimetype start = toCalendar(day.startOfDay());
    start.is_date = 1;
    icalcomponent_set_dtstart(event.get(), start);
    return add(event.get(), title);
}

Result<> CalendarService::addReminder(const QString &title, const std::optional<QDateTime> &due) {
    const Component reminder(icalcomponent_new(ICAL_VTODO_COMPONENT));
    if (due)
        icalcomponent_set_due(reminder.get(), toCalendar(*due));
    return add(reminder.get(), title);
}

Result<> CalendarService::add(icalcomponent *component, const QString &title) {
    icalcomponent_set_uid(
        component,
        (ownMark + QUuid::createUuid().toString(QUuid::WithoutBraces)).toUtf8().constData());
    icalcomponent_set_summary(component, title.toUtf8().constData());
    icaltimetype now = toCalendar(clock_.now().toUTC());
    now.zone = icaltimezone_get_utc_timezone();
    icalcomponent_set_dtstamp(component, now);
    if (const auto old = read(); !old && old.error().code == Error::Code::invalid)
        VeboFiles::setAside(path());
    QByteArray text = TRY(read());
    return VeboFiles::write(text.insert(text.lastIndexOf("END:VCALENDAR"), written(component)),
                            path());
}

Result<QList<Reminder>> CalendarService::reminders() const {
    QList<Reminder> all;
    const Component calendar = parsed(TRY(read()));
    for (icalcomponent *one : components(calendar.get(), ICAL_VTODO_COMPONENT)) {
        if (isOver(one))
            continue;
        Reminder reminder{.id = QString::fromUtf8(icalcomponent_get_uid(one)),
                          .title = QString::fromUtf8(icalcomponent_get_summary(one)),
                          .isAnnounced = written(one).contains("\nX-VEBO-ANNOUNCED:TRUE")};
        const icaltimetype due = icalcomponent_get_due(one);
        if (!icaltime_is_null_time(due))
            reminder.due = fromCalendar(due);
        all += reminder;
    }
    std::ranges::sort(all, {}, [](const Reminder &one) {
        return one.due.value_or(QDate(9999, 1, 1).startOfDay());
    });
    return all;
}

Result<QList<OwnEntry>> CalendarService::ownEntries() const {
    QList<OwnEntry> all;
    const Component calendar = parsed(TRY(read()));
    for (const auto kind : {ICAL_VEVENT_COMPONENT, ICAL_VTODO_COMPONENT})
        for (icalcomponent *one : components(calendar.get(), kind)) {
            const QString id = QString::fromUtf8(icalcomponent_get_uid(one));
            if (!id.startsWith(ownMark) || isOver(one))
                continue;
            OwnEntry entry{.id = id,
                           .title = QString::fromUtf8(icalcomponent_get_summary(one)),
                           .isReminder = kind == ICAL_VTODO_COMPONENT};
            const icaltimetype start =
                entry.isReminder ? icalcomponent_get_due(one) : icalcomponent_get_dtstart(one);
            if (!icaltime_is_null_time(start))
                entry.start = fromCalendar(start);
            if (!entry.isReminder && !start.is_date)
                entry.minutes = icaldurationtype_as_int(icalcomponent_get_duration(one)) / 60;
            all += entry;
        }
    return all;
}

Result<> CalendarService::remove(const OwnEntry &entry) {
    return change(entry.id, [](const QString &) { return QString(); });
}

Result<> CalendarService::move(const OwnEntry &entry, const QDateTime &start) {
    const auto written = [](const QDateTime &moment) {
        return QByteArray(icaltime_as_ical_string(toCalendar(moment)));
    };
    return change(entry.id, [&](QString text) {
        if (entry.isReminder)
            return withProperty(withProperty(text, "X-VEBO-ANNOUNCED", "FALSE"), "DUE",
                                written(start));
        return withProperty(withProperty(text, "DTEND", written(start.addSecs(60 * entry.minutes))),
                            "DTSTART", written(start));
    });
}

Result<> CalendarService::complete(const Reminder &reminder) {
    return change(reminder.id,
                  [](QString text) { return withProperty(text, "STATUS", "COMPLETED"); });
}

Result<> CalendarService::markAnnounced(const Reminder &reminder) {
    return change(reminder.id,
                  [](QString text) { return withProperty(text, "X-VEBO-ANNOUNCED", "TRUE"); });
}

Result<> CalendarService::change(const QString &id, const Change &change) {
    static const QRegularExpression entries(
        R"((?ms)^BEGIN:(VTODO|VEVENT)\r?\n.*?^END:\1(?:\r?\n|\z))");
    static const QRegularExpression folds(R"(\r?\n[ \t])");
    const QString wanted = "\nUID:" + QString::fromLatin1(id.toUtf8()) + '\n';
    QString all = QString::fromLatin1(TRY(read())); // each byte stays what it is
    for (auto found = entries.globalMatch(all); found.hasNext();) {
        const auto entry = found.next();
        if (!(entry.captured().remove(folds).remove('\r') + '\n').contains(wanted))
            continue;
        all.replace(entry.capturedStart(), entry.capturedLength(), change(entry.captured()));
        return VeboFiles::write(all.toLatin1(), path());
    }
    return failure(Error::Code::notFound, {}, "no such entry in the file");
}

} // namespace vebo
