#pragma once

#include <libical/ical.h>

#include "skills/calendar/calendar_values.h"

/// From the times and rules of an iCalendar file to moments and events.
namespace vebo {

/// A time without a zone is that of the clock on the wall.
icaltimetype toCalendar(const QDateTime &moment);
QDateTime fromCalendar(const icaltimetype &time);

/// All occurrences of an event that may touch these days, and some more. Its rules are changed to
/// end there.
QList<CalendarEntry> occurrences(icalcomponent *event, QDate first, QDate last);

} // namespace vebo
