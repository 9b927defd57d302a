#pragma once

#include "language/when.h"
#include "model/deeds/time.h"
#include "skills/calendar/calendar_values.h"

/// When entries of the calendar are, and what a change makes of them.
namespace vebo::EntryTime {

constexpr int wholeDay = 60 * 24; ///< in minutes

When of(const CalendarEntry &entry);

/// To when a change moves an entry, if at all; nothing where that isn't clear.
std::optional<When> wanted(const deed::ChangeEntry &wish, const QDateTime &now);
/// What isn't named stays.
CalendarEntry moved(CalendarEntry entry, When when, const QDateTime &now);
/// How long it is when it ends then; nothing where that isn't clear.
std::optional<int> minutesUntil(const QString &said, const CalendarEntry &entry,
                                const QDateTime &now);
/// The same for all that a wish says, such as another name or length. `when`: to which it moves.
CalendarEntry changed(const CalendarEntry &entry, const deed::ChangeEntry &wish, When when,
                      const QDateTime &now);

} // namespace vebo::EntryTime
