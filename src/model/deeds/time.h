#pragma once

#include <optional>

#include <QDateTime>
#include <QString>

#include "model/deeds/deed_case.h"
#include "model/deeds/values.h"

/// Timers, the calendar, reminders and the weather. Days are as they were said or as a brain writes
/// them: "questa settimana", "2026-03-05"; a moment is "2026-03-05 15:00".
///
/// What is to be changed or ended is looked for once, by the words of its own request: `found` has
/// it then, and the name tells it to the user.
namespace vebo::deed {

struct Timer {
    VEBO_DEED(Timer, nothing, reversible)
    int seconds = 0;
    std::optional<QString> label;
    bool isToWake = false; ///< it is heard like an alarm, also when the sound is off
};
struct Alarm {
    VEBO_DEED(Alarm, nothing, reversible)
    int hour = 0;
    int minute = 0;
    std::optional<QString> label;
    std::optional<QString> day = {}; ///< absent: the next time that the clock shows it
    bool mayBeAfternoon = false;     ///< "at three", where that comes first
    Wanted wanted = Wanted::once;
};
struct ChangeAlarm {
    VEBO_DEED(ChangeAlarm, nothing, reversible)
    QTime time;
    std::optional<QString> day = {}; ///< absent: on its day
    std::optional<QString> name;     ///< or its hour; absent: the one that is nearest to that
    Found found = {};
};
/// Of one that runs.
struct ChangeTimer {
    VEBO_DEED(ChangeTimer, nothing, reversible)
    int seconds = 0;              ///< all together, or so many more
    bool areMore = false;         ///< or less, when they are negative
    std::optional<QString> label; ///< absent: the only one
    Found found = {};
};
struct CancelTimer {
    VEBO_DEED(CancelTimer, nothing, taking)
    std::optional<bool> alarm;         ///< or else a timer; absent: either
    std::optional<QString> label = {}; ///< absent: those that the user has named, or all
    Found found = {};
};
struct TimerStatus {
    VEBO_DEED(TimerStatus, records, none)
};

struct Agenda {
    VEBO_DEED(Agenda, records, none)
    std::optional<QString> day;
    std::optional<int> days = {}; ///< how many, from that day on
};
struct AddEvent {
    VEBO_DEED(AddEvent, records, reversible)
    QString title;
    QString start;
    std::optional<int> minutes;
    Wanted wanted = Wanted::once;
};
struct Reminders {
    VEBO_DEED(Reminders, records, none)
    std::optional<QString> day = {}; ///< absent: all of them
};
struct AddReminder {
    VEBO_DEED(AddReminder, records, reversible)
    QString title;
    std::optional<QString> due;
    Wanted wanted = Wanted::once;
};
struct CompleteReminder {
    VEBO_DEED(CompleteReminder, records, taking)
    QString title;
    std::optional<QString> due = {};
    Found found = {};
};

/// The one that is called so, on that day or else the next one.
struct RemoveEntry {
    VEBO_DEED(RemoveEntry, records, taking)
    EntryKind kind = EntryKind::event;
    QString name;
    std::optional<QString> day = {};
    std::optional<QString> line = {}; ///< only this one of a note
    Found found = {};
};
/// An event or a reminder gets another time or length, a note another line or another name.
struct ChangeEntry {
    VEBO_DEED(ChangeEntry, records, reversible)
    EntryKind kind = EntryKind::event;
    QString name;
    QString change;
    std::optional<QString> day = {}; ///< on which it is now
    bool isName = false;
    std::optional<int> minutes = {};   ///< an event's new length
    std::optional<QString> until = {}; ///< or the hour of its end
    int minutesLater = 0;              ///< than it is now; below 0 for earlier
    std::optional<QString> line = {};  ///< of a note, in whose place the change stands then
    Found found = {};
};

struct Weather {
    VEBO_DEED(Weather, nothing, answering)
    std::optional<QString> city; ///< absent: the user's
    std::optional<QString> day;
    bool isHome = false; ///< the user says that this city is theirs
};

} // namespace vebo::deed
