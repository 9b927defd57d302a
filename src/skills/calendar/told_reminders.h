#pragma once

#include <QStringList>

#include "skills/calendar/calendar_values.h"

namespace vebo {

/// Which reminders the user has been told of. It is kept beside the calendar, since that may be
/// another program's: "told-reminders.json" in the data folder.
class ToldReminders {
public:
    ToldReminders();

    bool contains(const CalendarEntry &reminder) const;
    void add(const CalendarEntry &reminder);

private:
    QStringList keys_; ///< the newest last
};

} // namespace vebo
