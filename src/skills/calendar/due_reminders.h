#pragma once

#include "skills/calendar/calendar_service.h"
#include "skills/calendar/told_reminders.h"

namespace vebo {

class Notices;

/// Says a reminder aloud when it is due.
class DueReminders {
public:
    DueReminders(Clock &clock, Notices &notices, CalendarService &service)
        : clock_(clock)
        , notices_(notices)
        , service_(service) {}

    /// Says what is due by now, and waits for the next one. Whoever changes one calls it.
    void check() { checking_.start(look()); }

private:
    Task<> look();
    void tell(const QList<CalendarEntry> &due);

    Clock &clock_;
    Notices &notices_;
    CalendarService &service_;
    ToldReminders told_;
    QList<CalendarEntry> telling_; ///< that the user hasn't seen yet
    DelayedCall nextCheck_;
    TaskSlot checking_;
};

} // namespace vebo
