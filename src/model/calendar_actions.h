#pragma once

#include <QString>

namespace vebo {

/// What the settings ask about the user's calendar.
class CalendarActions {
public:
    virtual ~CalendarActions() = default;

    /// Where it is.
    virtual QString calendarPlace() const = 0;
};

} // namespace vebo
