#pragma once

#include "platform/calendars.h"
#include "skills/calendar/calendar_values.h"

struct icalcomponent_impl;

namespace vebo {

class CalendarReader;

/// The user's events and reminders: those of the desktop or, where it has none, in a file of
/// Vebo's. What KOrganizer keeps is told too.
class CalendarService {
public:
    CalendarService(Clock &clock, Calendars &desktops)
        : clock_(clock)
        , desktops_(desktops) {}

    /// Whether calendar and reminders can be read and changed.
    bool requestAccess() const;
    bool isShared() const { return desktops_.areShared(); }
    /// Where they are, for the settings.
    QString place() const;

    /// In the order of their start.
    Task<Result<QList<CalendarEvent>>> events(QDate first, QDate last);
    using Changed = Result<CalendarChange>;
    Task<Changed> addEvent(QString title, QDateTime start, int minutes);
    Task<Changed> addEvent(QString title, QDate day);

    /// All that the user may name, to have it changed.
    Task<Result<QList<CalendarEntry>>> entries();
    Task<Changed> remove(CalendarEntry entry);
    Task<Changed> move(CalendarEntry entry, QDateTime start);

    /// The reminders that are not done: the soonest first, those without a date last.
    Task<Result<QList<Reminder>>> reminders();
    Task<Changed> addReminder(QString title, std::optional<QDateTime> due);
    Task<Changed> complete(Reminder reminder);

    Task<Result<>> takeBack(CalendarChange change);

private:
    Task<Result<QByteArray>> read();
    Task<Result<CalendarReader>> reader();
    Task<Result<>> write(QString id, QByteArray entry);
    Task<Result<>> takeOver(QByteArray shared);
    QByteArray newEntry(icalcomponent_impl *component, const QString &title) const;
    Task<Changed> add(QByteArray entry);
    using Change = std::function<QByteArray(const QByteArray &)>;
    /// Has the text of one event or reminder changed; an empty one removes it.
    Task<Changed> change(QString id, Change change);

    Clock &clock_;
    Calendars &desktops_;
    bool isTakingOver_ = false;
};

} // namespace vebo
