#pragma once

#include "platform/calendars.h"
#include "skills/calendar/calendar_values.h"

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
    Task<Result<QList<CalendarEntry>>> events(QDate first, QDate last);

    /// All that the user may name, to have it changed.
    Task<Result<QList<CalendarEntry>>> entries();
    using Changed = Result<CalendarChange>;
    Task<Changed> add(CalendarEntry entry);
    Task<Changed> remove(CalendarEntry entry);
    /// To when it says that it is.
    Task<Changed> move(CalendarEntry entry);
    Task<Changed> rename(CalendarEntry entry);

    /// The reminders that are not done: the soonest first, those without a date last.
    Task<Result<QList<CalendarEntry>>> reminders();
    Task<Changed> complete(CalendarEntry reminder);

    Task<Result<>> takeBack(CalendarChange change);

private:
    Task<Result<QByteArray>> read();
    Task<Result<CalendarReader>> reader();
    Task<Result<>> write(QString id, QByteArray entry);
    Task<Result<>> takeOver(QByteArray shared);
    QByteArray withTimes(QByteArray text, const CalendarEntry &entry) const;
    using Change = std::function<QByteArray(const QByteArray &)>;
    /// Has the text of one event or reminder changed; an empty one removes it.
    Task<Changed> change(QString id, Change change);

    Clock &clock_;
    Calendars &desktops_;
    bool isTakingOver_ = false;
};

} // namespace vebo
