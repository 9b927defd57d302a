#pragma once

#include <QDateTime>

/// Days and times as people say them.
namespace vebo::CalendarFormatting {

/// "oggi", "tomorrow", "lunedì 4 gennaio", "Monday, January 4"
QString relativeDay(QDate day, QDate today, bool italian);

/// "7:05"
QString time(QTime time);

} // namespace vebo::CalendarFormatting
