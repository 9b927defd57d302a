#pragma once

#include <QDateTime>

#include "base/text.h"

/// Days and times as people say them.
namespace vebo::CalendarFormatting {

/// "oggi", "tomorrow", "lunedì 4 gennaio", "Monday, January 4"
QString relativeDay(QDate day, QDate today, Language language);

/// "7:05"
QString time(QTime time);

/// How long ago a moment was: "adesso", "5 min ago", "ieri", "3 days ago".
QString ago(const QDateTime &moment, const QDateTime &now, Language language);

} // namespace vebo::CalendarFormatting
