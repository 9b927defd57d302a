#pragma once

#include "base/error.h"
#include "skills/calendar/calendar_values.h"

struct icalcomponent_impl;

namespace vebo {

/// What stands in an iCalendar text.
class CalendarReader {
public:
    /// A failure when it isn't one.
    static Result<CalendarReader> of(const QByteArray &text);

    /// Also the repetitions of a repeated event.
    QList<CalendarEntry> events(QDate first, QDate last) const;
    /// All events and reminders that are not done, each once.
    QList<CalendarEntry> entries() const;

private:
    explicit CalendarReader(std::shared_ptr<icalcomponent_impl> calendar)
        : calendar_(std::move(calendar)) {}

    std::shared_ptr<icalcomponent_impl> calendar_;
};

} // namespace vebo
