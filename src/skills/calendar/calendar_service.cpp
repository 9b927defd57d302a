#include "skills/calendar/calendar_service.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <QUuid>

#include <libical/ical.h>

#include "base/vebo_files.h"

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

/// A time without a zone is that of the clock on the wall.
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

QDateTime fromCalendar(time_t seconds, const icaltimetype &kind) {
    const bool isOfTheWall = kind.is_date || (!kind.zone && !icaltime_is_utc(kind));
    const QDateTime moment = QDateTime::fromSecsSinceEpoch(seconds, Qt::UTC);
    return isOfTheWall ? QDateTime(moment.date(), moment.time()) : moment.toLocalTime();
}

int wholeDays(const icaltimetype &start, const icaltimetype &end) {
    if (icaltime_is_null_time(end))
        return 1;
    return std::max(1, icaldurationtype_as_int(icaltime_subtract(end, start)) / (24 * 3600));
}

/// All that may touch these days, and some more.
QList<CalendarEvent> occurrences(icalcomponent *event, QDate first, QDate last) {
    struct Found {
        icaltimetype start;
        icaltimetype end;
        QString title;
        QList<CalendarEvent> all;
    } found{icalcomponent_get_dtstart(event),
            icalcomponent_get_dtend(event),
            QString::fromUtf8(icalcomponent_get_summary(event)),
            {}};
    const auto add = [](icalcomponent *, icaltime_span *span, void *data) {
        auto &[start, end, title, all] = *static_cast<Found *>(data);
        CalendarEvent one{title, fromCalendar(span->start, start), fromCalendar(span->end, start),
                          bool(start.is_date)};
        if (one.isAllDay) // the span is a day too long when the event tells its end
            one.end = one.start.addDays(wholeDays(start, end));
        all += one;
    };
    icalcomponent_foreach_recurrence(event, toCalendar(first.addDays(-1).startOfDay()),
                                     toCalendar(last.addDays(2).startOfDay()), add, &found);
    return found.all;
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

CalendarService::CalendarService(Clock &clock)
    : clock_(clock)
    , text_("BEGIN:VCALENDAR\r\nVERSION:2.0\r\nPRODID:-//Vebo//EN\r\nEND:VCALENDAR\r\n") {
    const auto file = VeboFiles::read(path());
    if (file && parsed(*file) && file->contains("END:VCALENDAR"))
        text_ = *file;
    else if (file)
        VeboFiles::setAside(path());
}

bool CalendarService::requestAccess() const {
    const QFileInfo file(path());
    return file.exists() ? file.isReadable() && file.isWritable()
                         : QFileInfo(file.path()).isWritable();
}

Result<> CalendarService::save(const QByteArray &text) {
    TRY(VeboFiles::write(text, path()));
    text_ = text;
    return {};
}

QList<CalendarEvent> CalendarService::events(QDate first, QDate last) const {
    QList<CalendarEvent> found;
    const Component calendar = parsed(text_);
    for (icalcomponent *event : components(calendar.get(), ICAL_VEVENT_COMPONENT)) {
        if (isOver(event))
            continue;
        for (const CalendarEvent &one : occurrences(event, first, last)) {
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
    QByteArray text = text_;
    return save(text.insert(text.lastIndexOf("END:VCALENDAR"), written(component)));
}

QList<Reminder> CalendarService::reminders() const {
    QList<Reminder> all;
    const Component calendar = parsed(text_);
    for (icalcomponent *one : components(calendar.get(), ICAL_VTODO_COMPONENT)) {
        if (isOver(one))
            continue;
        Reminder reminder{.id = QString::fromUtf8(icalcomponent_get_uid(one)),
                          .title = QString::fromUtf8(icalcomponent_get_summary(one)),
                          .isAnnounced = written(one).contains("\nX-VEBO-ANNOUNCED:")};
        const icaltimetype due = icalcomponent_get_due(one);
        if (!icaltime_is_null_time(due))
            reminder.due = fromCalendar(icaltime_as_timet_with_zone(due, due.zone), due);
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
    const QByteArray text = withProperty(text_, reminder.id, name, value);
    if (text == text_)
        return failure(Error::Code::notFound, {}, "no such reminder in the file");
    return save(text);
}

} // namespace vebo
