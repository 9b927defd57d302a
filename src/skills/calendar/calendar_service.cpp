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

/// Writes "NAME:value" into the reminder, in place of what it said under that name.
QByteArray withProperty(const QByteArray &calendar, const QString &id, const char *name,
                        const char *value) {
    static const QRegularExpression reminders(R"((?ms)^BEGIN:VTODO\r?\n.*?^END:VTODO)");
    static const QRegularExpression folds(R"(\r?\n[ \t])");
    const QString wanted = "\nUID:" + QString::fromLatin1(id.toUtf8()) + '\n';
    QString all = QString::fromLatin1(calendar); // each byte stays what it is
    for (auto found = reminders.globalMatch(all); found.hasNext();) {
        const auto reminder = found.next();
        QString text = reminder.captured();
        if (!(QString(text).remove(folds).remove('\r') + '\n').contains(wanted))
            continue;
        text.remove(QRegularExpression(QString("(?m)^") + name + R"([:;].*\n(?:[ \t].*\n)*)"));
        text.insert(text.indexOf('\n') + 1, QString("%1:%2\r\n").arg(name, value));
        all.replace(reminder.capturedStart(), reminder.capturedLength(), text);
        break;
    }
    return all.toLatin1();
}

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

Result<> CalendarService::addReminder(const QString &title, const std::optional<QDateTime> &due) {
    const Component reminder(icalcomponent_new(ICAL_VTODO_COMPONENT));
    if (due)
        icalcomponent_set_due(reminder.get(), toCalendar(*due));
    return add(reminder.get(), title);
}

Result<> CalendarService::add(icalcomponent *component, const QString &title) {
    icalcomponent_set_uid(component,
                          QUuid::createUuid().toString(QUuid::WithoutBraces).toUtf8().constData());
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
                          .isAnnounced = written(one).contains("\nX-VEBO-ANNOUNCED:")};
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

Result<> CalendarService::complete(const Reminder &reminder) {
    return change(reminder, "STATUS", "COMPLETED");
}

Result<> CalendarService::markAnnounced(const Reminder &reminder) {
    return change(reminder, "X-VEBO-ANNOUNCED", "TRUE");
}

Result<> CalendarService::change(const Reminder &reminder, const char *name, const char *value) {
    const QByteArray old = TRY(read());
    const QByteArray text = withProperty(old, reminder.id, name, value);
    if (text == old)
        return failure(Error::Code::notFound, {}, "no such reminder in the file");
    return VeboFiles::write(text, path());
}

} // namespace vebo
