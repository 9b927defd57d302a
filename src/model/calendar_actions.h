#pragma once

#include <QString>

namespace vebo {

/// What the settings ask about the user's calendar.
class CalendarActions {
public:
    virtual ~CalendarActions() = default;

    /// Where it is.
    virtual QString calendarPlace() const = 0;
    /// It is the desktop's, which may sync it with accounts.
    virtual bool isCalendarShared() const = 0;
};

} // namespace vebo
