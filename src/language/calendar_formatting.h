#pragma once

#include <QDateTime>

#include "base/text.h"

/// Days and times as people say them.
namespace vebo::CalendarFormatting {

/// "oggi", "tomorrow", "lunedì 4 gennaio", "Monday, January 4"
QString relativeDay(QDate day, QDate today, Language language);

/// "lunedì 4 gennaio", "Monday, January 4"
QString fullDay(QDate day, Language language);

/// "7:05"
QString time(QTime time);

/// "alle 7:05", "all'1:30", "at 7:05"
QString at(QTime time, Language language);
/// "delle 7:05", "dell'1:30"
QString italianOf(QTime time);
/// "sono le 7:05", "è l'una e 24", "it's 7:05"
QString itIs(QTime time, Language language);

/// How long ago a moment was: "adesso", "5 min ago", "ieri", "3 days ago".
QString ago(const QDateTime &moment, const QDateTime &now, Language language);

} // namespace vebo::CalendarFormatting
