#pragma once

#include <QList>

#include "language/which.h"
#include "model/values/vebo_timer.h"

/// What people and brains call timers and alarms.
namespace vebo::TimerNames {

KnownThing of(const VeboTimer &timer);

/// "Tea", "5 minutes", "tomorrow 7:00", "drops 14:00", "the second", "tea and rice", "all but the
/// first"
QList<VeboTimer> called(const QString &name, QList<VeboTimer> timers, const QDateTime &now);
/// "All", "both alarms": such a name tells but their kind.
bool meansAll(const QString &name);
/// Those of the kind that the words name. Else alarms only where there is nothing else: "cancel it"
/// hardly means tomorrow's while a timer runs.
QList<VeboTimer> ofKindIn(const QString &words, QList<VeboTimer> timers);

/// "Cancel the alarm": of several, only one goes.
bool areOneIn(const QString &request);
/// "Cancel both", "all timers"
bool areSeveralIn(const QString &request);

} // namespace vebo::TimerNames
