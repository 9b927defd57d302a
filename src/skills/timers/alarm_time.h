#pragma once

#include "model/actions/timer_request.h"

namespace vebo::AlarmTime {

/// The next moment at which the clock shows this time.
QDateTime next(QTime time, const QDateTime &now);

/// When an alarm that is asked for now has to ring; nothing when its day makes no sense.
std::optional<QDateTime> of(const SetAlarm &request, const QDateTime &now);

} // namespace vebo::AlarmTime
