#include "language/calendar_formatting.h"

#include <QLocale>

namespace vebo::CalendarFormatting {

QString relativeDay(QDate day, QDate today, bool italian) {
    if (day == today)
        return italian ? QStringLiteral("oggi") : QStringLiteral("today");
    if (day == today.addDays(1))
        return italian ? QStringLiteral("domani") : QStringLiteral("tomorrow");
    if (italian)
        return QLocale(QLocale::Italian).toString(day, QStringLiteral("dddd d MMMM"));
    return QLocale(QLocale::English).toString(day, QStringLiteral("dddd, MMMM d"));
}

QString time(QTime time) {
    return time.toString(QStringLiteral("H:mm"));
}

} // namespace vebo::CalendarFormatting
