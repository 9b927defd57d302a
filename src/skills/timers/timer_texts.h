#pragma once

#include <QString>

#include "model/values/vebo_timer.h"

/// What is said about timers and alarms, in the user's language.
namespace vebo::TimerTexts {

/// "1 ora e 30 minuti"
QString duration(int seconds);

/// "Timer di 10 minuti avviato: pasta."
QString started(const VeboTimer &timer);
/// With its day, unless it is the next time that the clock shows that hour. "At 3" may mean two
/// hours of a day: when the other one comes first, this one is told apart.
QString alarmSet(const VeboTimer &alarm, const QDateTime &now);
/// For "tomorrow", said after midnight.
QString setForToday(const VeboTimer &alarm);
QString left(const QList<VeboTimer> &timers, const QDateTime &now);
/// The sentence is also true for a timer that was due while Vebo was off.
QString fired(const VeboTimer &timer, const QDateTime &now);
/// The same as what is left, and from which day an alarm has gone.
QString moved(const VeboTimer &timer, const VeboTimer &before, const QDateTime &now);
/// Nobody has heard it.
QString rungOut(const VeboTimer &timer, const QDateTime &now);
/// "il timer «pasta»", "la sveglia di domani alle 7:05"
QString name(const VeboTimer &timer, const QDateTime &now);
QString names(const QList<VeboTimer> &timers, const QDateTime &now);
/// As they are told: those that have begun count whole.
int minutesLeft(const VeboTimer &timer, const QDateTime &now);
/// "pasta tra 3 minuti", "domani alle 7:05"
QString rings(const VeboTimer &timer, const QDateTime &now);
/// The same of two or three, and how many there are besides: those of that day and name come first.
QString others(QList<VeboTimer> timers, const VeboTimer &about, const QDateTime &now);

} // namespace vebo::TimerTexts
