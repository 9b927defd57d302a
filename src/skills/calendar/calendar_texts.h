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
QString added(const CalendarEntry &entry, QDate today, bool isOnlyOnce = false);
/// "C'è già: dentista, domani alle 9:00."
QString known(const CalendarEntry &entry, QDate today);
/// "dentista, domani alle 9:00."
QString entry(const CalendarEntry &entry, QDate today, bool tellsEnd = false);
QString entries(const QList<CalendarEntry> &entries, QDate today);
/// For a question: "dentist, tomorrow at 9:00 (another program has added it)"
QString names(const QList<CalendarEntry> &entries, QDate today);
/// "tomorrow at 9:00 until 11:00"
QString when(const CalendarEntry &entry, QDate today, bool tellsEnd = false);
/// "Monday at 9:00; Leo's dentist, tomorrow at 9:00": those of that title by their time alone
QString others(const QList<CalendarEntry> &others, const QString &title, QDate today);

QString unclearDate();
QString noAccess();

/// For a brain: "- tomorrow 9:00–10:00 dentist" on a line for each.
QString list(const QList<CalendarEntry> &entries, QDate today);

} // namespace vebo::CalendarTexts
