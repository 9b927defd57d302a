#include "ui/kit/time_words.h"

namespace vebo::TimeWords {

namespace {

struct Unit {
    qint64 seconds;
    const char *oneIT;
    const char *manyIT;
    const char *oneEN;
    const char *manyEN;
};

constexpr qint64 minute = 60;
constexpr qint64 hour = 60 * minute;
constexpr qint64 day = 24 * hour;
constexpr Unit units[] = {
    {365 * day, "anno", "anni", "year", "years"},
    {30 * day, "mese", "mesi", "month", "months"},
    {7 * day, "settimana", "settimane", "week", "weeks"},
    {day, "giorno", "giorni", "day", "days"},
    {hour, "ora", "ore", "hr", "hr"},
    {minute, "min", "min", "min", "min"},
};

} // namespace

QString relative(const QDateTime &date, const QDateTime &now, bool italian) {
    const qint64 age = date.secsTo(now);
    for (const Unit &unit : units) {
        const qint64 count = age / unit.seconds;
        if (count < 1)
            continue;
        const bool isOne = count == 1;
        const char *name =
            italian ? (isOne ? unit.oneIT : unit.manyIT) : (isOne ? unit.oneEN : unit.manyEN);
        return QString(italian ? "%1 %2 fa" : "%1 %2 ago").arg(count).arg(name);
    }
    return italian ? "ora" : "now";
}

QString countdown(const QDateTime &date, const QDateTime &now) {
    const qint64 left = std::max<qint64>((now.msecsTo(date) + 999) / 1000, 0);
    const QString seconds = QString("%1").arg(left % minute, 2, 10, QChar('0'));
    if (left < hour)
        return QString("%1:%2").arg(left / minute).arg(seconds);
    return QString("%1:%2:%3")
        .arg(left / hour)
        .arg(left % hour / minute, 2, 10, QChar('0'))
        .arg(seconds);
}

} // namespace vebo::TimeWords
