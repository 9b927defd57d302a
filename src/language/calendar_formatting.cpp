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

QString ago(const QDateTime &moment, const QDateTime &now, bool italian) {
    constexpr qint64 minute = 60, hour = 60 * minute, day = 24 * hour;
    const qint64 seconds = moment.secsTo(now);
    const auto count = [&](qint64 unit, const char *italianUnit, const char *englishUnit) {
        return QString::number(seconds / unit) + ' ' + (italian ? italianUnit : englishUnit);
    };
    if (seconds < 90)
        return italian ? QStringLiteral("adesso") : QStringLiteral("just now");
    if (seconds < hour)
        return count(minute, "min fa", "min ago");
    if (seconds < day)
        return count(hour, seconds < 2 * hour ? "ora fa" : "ore fa", "h ago");
    if (seconds < 2 * day)
        return italian ? QStringLiteral("ieri") : QStringLiteral("yesterday");
    return count(day, "giorni fa", "days ago");
}

} // namespace vebo::CalendarFormatting
