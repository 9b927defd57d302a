#pragma once

#include <optional>

#include <QString>

#include "model/deeds/effect.h"
#include "model/deeds/reads.h"
#include "model/deeds/values.h"

/// Timers, the calendar, reminders and the weather. Days are as they were said or as a brain writes
/// them: "questa settimana", "2026-03-05"; a moment is "2026-03-05 15:00".
namespace vebo::deed {

struct Timer {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    int seconds = 0;
    std::optional<QString> label;
    bool isToWake = false; ///< it is heard like an alarm, also when the sound is off
    bool operator==(const Timer &) const = default;
};
struct Alarm {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    int hour = 0;
    int minute = 0;
    std::optional<QString> label;
    std::optional<QString> day = {}; ///< absent: the next time that the clock shows it
    bool mayBeAfternoon = false;     ///< "at three", where that comes first
    bool operator==(const Alarm &) const = default;
};
/// Of one that runs.
struct ChangeTimer {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    int seconds = 0;              ///< all together, or so many more
    bool areMore = false;         ///< or less, when they are negative
    std::optional<QString> label; ///< absent: the only one
    bool operator==(const ChangeTimer &) const = default;
};
struct CancelTimer {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::taking;
    std::optional<bool> alarm;         ///< or else a timer; absent: either
    std::optional<QString> label = {}; ///< absent: all of them
    bool operator==(const CancelTimer &) const = default;
};
struct TimerStatus {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::none;
    bool operator==(const TimerStatus &) const = default;
};

struct Agenda {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::none;
    std::optional<QString> day;
    std::optional<int> days = {}; ///< how many, from that day on
    bool operator==(const Agenda &) const = default;
};
struct AddEvent {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::reversible;
    QString title;
    QString start;
    std::optional<int> minutes;
    bool operator==(const AddEvent &) const = default;
};
struct Reminders {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::none;
    bool operator==(const Reminders &) const = default;
};
struct AddReminder {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::reversible;
    QString title;
    std::optional<QString> due;
    bool operator==(const AddReminder &) const = default;
};
struct CompleteReminder {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::taking;
    QString title;
    bool operator==(const CompleteReminder &) const = default;
};

/// The one that is called so, on that day or else the next one.
struct RemoveEntry {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::lasting;
    EntryKind kind = EntryKind::event;
    QString name;
    std::optional<QString> day = {};
    std::optional<QString> line = {}; ///< only this one of a note
    bool operator==(const RemoveEntry &) const = default;
};
/// An event or a reminder gets another time, a note another line.
struct ChangeEntry {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::taking;
    EntryKind kind = EntryKind::event;
    QString name;
    QString change;
    std::optional<QString> day = {}; ///< on which it is now
    bool operator==(const ChangeEntry &) const = default;
};

struct Weather {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::none;
    std::optional<QString> city; ///< absent: the user's
    std::optional<QString> day;
    bool isHome = false; ///< the user says that this city is theirs
    bool operator==(const Weather &) const = default;
};

} // namespace vebo::deed
