#pragma once

#include <optional>

#include <QDateTime>

namespace vebo {

inline constexpr int usualMinutes = 60; ///< of an event whose length nobody has said

/// An event or a reminder; of an event that repeats, it may be one occurrence.
struct CalendarEntry {
    QString id = {};
    QString title;
    bool isReminder = false;
    /// Or when it is due; one for a whole day in its morning
    std::optional<QDateTime> start = {};
    bool isAllDay = false;
    int minutes = usualMinutes;
    bool isRepeated = false;
    bool isOwn = true;        ///< Vebo has written it
    bool isOnlyRead = false;  ///< it is KOrganizer's
    bool isAnnounced = false; ///< an older Vebo has told the user that it is due

    QDate day() const { return start ? start->date() : QDate(); } ///< invalid without one
    QDate lastDay() const {
        return day().addDays(isAllDay ? std::max(0, minutes / (24 * 60) - 1) : 0);
    }
    QDateTime end() const { return start->addSecs(60 * minutes); }
    bool isOver(QDate today) const { return start && !isRepeated && lastDay() < today; }

    bool operator==(const CalendarEntry &) const = default;
};

/// What Vebo has changed, to be taken back.
struct CalendarChange {
    QString id;
    QList<QByteArray>
        before; ///< several for one that is different on some days; none for a new one
    QByteArray after = {};
};

} // namespace vebo
