#pragma once

#include <QDateTime>

#include "model/deeds/time.h"

namespace vebo::AlarmTime {

/// The next moment at which the clock shows this time.
QDateTime next(QTime time, const QDateTime &now);

/// Whether such a day comes again and again: "every monday". The alarm is for the next one.
bool isRepeated(const std::optional<QString> &day);

/// Until four o'clock "tomorrow" may well be the day that has just begun.
bool isNight(const QDateTime &now);
bool mayMeanToday(const std::optional<QString> &day, const QDateTime &now);

/// When an alarm that is asked for now has to ring; nothing when its day makes no sense.
std::optional<QDateTime> of(const deed::Alarm &request, const QDateTime &now);

} // namespace vebo::AlarmTime
