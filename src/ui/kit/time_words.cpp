#include "ui/kit/time_words.h"

#include "base/text.h"

namespace vebo::TimeWords {

namespace {

struct Unit {
    qint64 seconds;
    Text one;
    Text many;
};

constexpr qint64 minute = 60;
constexpr qint64 hour = 60 * minute;
constexpr qint64 day = 24 * hour;
constexpr Unit units[] = {
    {365 * day, {"anno", "year"}, {"anni", "years"}},
    {30 * day, {"mese", "month"}, {"mesi", "months"}},
    {7 * day, {"settimana", "week"}, {"settimane", "weeks"}},
    {day, {"giorno", "day"}, {"giorni", "days"}},
    {hour, {"ora", "hr"}, {"ore", "hr"}},
    {minute, {"min", "min"}, {"min", "min"}},
};

} // namespace

QString relative(const QDateTime &date, const QDateTime &now, Language language) {
    const qint64 age = date.secsTo(now);
    for (const Unit &unit : units) {
        const qint64 count = age / unit.seconds;
        if (count < 1)
            continue;
        const QString name = (count == 1 ? unit.one : unit.many).in(language);
        return Text{"%1 %2 fa", "%1 %2 ago"}.in(language).arg(count).arg(name);
    }
    return Text{"ora", "now"}.in(language);
}

QString length(qint64 seconds) {
    const QString rest = QString("%1").arg(seconds % minute, 2, 10, QChar('0'));
    if (seconds < hour)
        return QString("%1:%2").arg(seconds / minute).arg(rest);
    return QString("%1:%2:%3")
        .arg(seconds / hour)
        .arg(seconds % hour / minute, 2, 10, QChar('0'))
        .arg(rest);
}

QString countdown(const QDateTime &date, const QDateTime &now) {
    return length(std::max<qint64>((now.msecsTo(date) + 999) / 1000, 0));
}

} // namespace vebo::TimeWords
