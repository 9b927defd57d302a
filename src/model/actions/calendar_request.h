#pragma once

#include <optional>
#include <variant>

#include <QString>

/// What a brain asks of the calendar. Days and times are as it wrote them: "today", a weekday,
/// "2026-03-05", "2026-03-05 15:00".
namespace vebo {

struct ListEvents {
    std::optional<QString> day;
    std::optional<int> days; ///< how many, from that day on
    bool operator==(const ListEvents &) const = default;
};
struct AddEvent {
    QString title;
    QString start;
    std::optional<int> minutes;
    bool operator==(const AddEvent &) const = default;
};

using CalendarRequest = std::variant<ListEvents, AddEvent>;

struct AddReminder {
    QString title;
    std::optional<QString> due;
    bool operator==(const AddReminder &) const = default;
};
struct CompleteReminder {
    QString title;
    bool operator==(const CompleteReminder &) const = default;
};
struct ListReminders {
    bool operator==(const ListReminders &) const = default;
};

using ReminderRequest = std::variant<AddReminder, CompleteReminder, ListReminders>;

} // namespace vebo
