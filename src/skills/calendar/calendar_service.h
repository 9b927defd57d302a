#pragma once

#include <functional>

#include "base/clock.h"
#include "base/error.h"

struct icalcomponent_impl;

namespace vebo {

struct CalendarEvent {
    QString title;
    QDateTime start, end;
    bool isAllDay = false;

    bool operator==(const CalendarEvent &) const = default;
};

struct Reminder {
    QString id;
    QString title;
    std::optional<QDateTime> due;
    bool isAnnounced = false; ///< the user has been told that it is due
};

/// An event or a reminder that Vebo itself has written.
struct OwnEntry {
    QString id;
    QString title;
    bool isReminder = false;
    std::optional<QDateTime> start = {}; ///< or when it is due
    int minutes = 60;
};

/// The user's events and reminders, kept in an iCalendar file. What else stands in the file stays
/// as it is. It is read anew for each listing and change.
class CalendarService {
public:
    explicit CalendarService(Clock &clock)
        : clock_(clock) {}

    /// Whether calendar and reminders can be read and changed.
    bool requestAccess() const;

    /// Also the repetitions of a repeated event, in the order of their start.
    Result<QList<CalendarEvent>> events(QDate first, QDate last) const;
    Result<> addEvent(const QString &title, const QDateTime &start, int minutes);
    Result<> addEvent(const QString &title, QDate day);

    Result<QList<OwnEntry>> ownEntries() const;
    Result<> remove(const OwnEntry &entry);
    Result<> move(const OwnEntry &entry, const QDateTime &start);

    /// The reminders that are not done: the soonest first, those without a date last.
    Result<QList<Reminder>> reminders() const;
    Result<> addReminder(const QString &title, const std::optional<QDateTime> &due);
    Result<> complete(const Reminder &reminder);
    Result<> markAnnounced(const Reminder &reminder);

private:
    Result<> add(icalcomponent_impl *component, const QString &title);
    using Change = std::function<QString(QString)>;
    /// Has the text of one event or reminder changed.
    Result<> change(const QString &id, const Change &change);

    Clock &clock_;
};

} // namespace vebo
