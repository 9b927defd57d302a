#pragma once

#include <QDateTime>

#include "base/text.h"

namespace vebo {

enum class TimeUnits { brief, whole };

/// How long ago a moment was: "2 hr ago", or in whole words "2 hours ago".
QString relativeTime(const QDateTime &date, const QDateTime &now, Language language,
                     TimeUnits units);

} // namespace vebo
