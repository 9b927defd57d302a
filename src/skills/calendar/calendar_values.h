#pragma once

#include <optional>

#include <QDateTime>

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
    std::optional<QDateTime> due; ///< on a day without a time, in its morning
    bool isDueAllDay = false;
    bool isAnnounced = false; ///< an older Vebo has told the user that it is due

    bool operator==(const Reminder &) const = default;
};

inline constexpr int usualMinutes = 60; ///< of an event whose length nobody has said

/// An event or a reminder that the user may name.
struct CalendarEntry {
    QString id;
    QString title;
    bool isReminder = false;
    std::optional<QDateTime> start = {}; ///< or when it is due
    bool isAllDay = false;
    int minutes = usualMinutes;
    bool isRepeated = false;
    bool isOwn = true;       ///< Vebo has written it
    bool isOnlyRead = false; ///< it is KOrganizer's

    QDate day() const { return start ? start->date() : QDate(); } ///< invalid without one
};

/// What Vebo has changed, to be taken back.
struct CalendarChange {
    QString id;
    QList<QByteArray>
        before; ///< several for one that is different on some days; none for a new one
};

} // namespace vebo
