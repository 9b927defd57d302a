#pragma once

#include "language/when.h"
#include "model/deeds/time.h"
#include "skills/calendar/calendar_values.h"

/// When entries of the calendar are, and what a change makes of them.
namespace vebo::EntryTime {

constexpr int wholeDay = 60 * 24; ///< in minutes

When of(const CalendarEntry &entry);

/// "every day" of "every day 9:00"; nothing where it happens once
std::optional<QString> repetitionIn(const QString &due);
/// When a reminder is due for which this was said: "every day 9:00", or "3:00" at noon, which is
/// about the afternoon. For a day without a time that is its morning or, after that, the next full
/// hour.
std::optional<QDateTime> due(const QString &said, const QDateTime &now);

/// To when a change moves an entry, if at all; nothing where that isn't clear.
std::optional<When> wanted(const deed::ChangeEntry &wish, const QDateTime &now);
/// What isn't named stays.
CalendarEntry moved(CalendarEntry entry, When when, const QDateTime &now);
/// The same for all that a wish says, such as another name or length. `when`: to which it moves.
CalendarEntry changed(const CalendarEntry &entry, const deed::ChangeEntry &wish, When when,
                      const QDateTime &now);

} // namespace vebo::EntryTime
