#pragma once

#include "language/day_phrase.h"
#include "skills/calendar/calendar_values.h"

/// What is said about events and reminders, in the user's language.
namespace vebo::CalendarTexts {

/// "Domani hai 2 impegni: alle 9:00 dentista, alle 15:00 Marco." One sentence for each day that
/// has events.
QString agenda(const QList<CalendarEntry> &events, const DayPhrase::Days &days, QDate today);

/// "Hai 2 promemoria: chiama Marco, oggi alle 18:00; latte."
QString reminders(const QList<CalendarEntry> &reminders, QDate today,
                  const std::optional<DayPhrase::Days> &days = {});

/// "Promemoria: chiama Marco.", or all that are due in one sentence
QString due(const QList<CalendarEntry> &reminders);

/// "Segnato: dentista, domani alle 9:00."
QString added(const CalendarEntry &entry, QDate today);
/// "dentista, domani alle 9:00."
QString entry(const CalendarEntry &entry, QDate today, bool tellsEnd = false);
QString entries(const QList<CalendarEntry> &entries, QDate today);
/// "Cena: domani alle 20:00 invece di oggi alle 20:00?"
QString change(const CalendarEntry &before, const CalendarEntry &next, QDate today);

QString unclearDate();
QString noAccess();

/// For a brain: "- tomorrow 9:00–10:00 dentist" on a line for each.
QString list(const QList<CalendarEntry> &entries, QDate today);

} // namespace vebo::CalendarTexts
