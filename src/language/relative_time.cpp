#include "language/relative_time.h"

namespace vebo {

namespace {

struct Unit {
    qint64 seconds;
    Text one, many;
    Text oneBriefly = one, manyBriefly = many;
};

constexpr qint64 minute = 60;
constexpr qint64 hour = 60 * minute;
constexpr qint64 day = 24 * hour;
constexpr Unit allUnits[] = {
    {365 * day, {"anno", "year"}, {"anni", "years"}},
    {30 * day, {"mese", "month"}, {"mesi", "months"}},
    {7 * day, {"settimana", "week"}, {"settimane", "weeks"}},
    {day, {"giorno", "day"}, {"giorni", "days"}},
    {hour, {"ora", "hour"}, {"ore", "hours"}, {"ora", "hr"}, {"ore", "hr"}},
    {minute, {"minuto", "minute"}, {"minuti", "minutes"}, {"min", "min"}, {"min", "min"}},
};

} // namespace

QString relativeTime(const QDateTime &date, const QDateTime &now, Language language,
                     TimeUnits units) {
    const qint64 age = date.secsTo(now);
    const bool isBrief = units == TimeUnits::brief;
    for (const Unit &unit : allUnits) {
        const qint64 count = age / unit.seconds;
        if (count < 1)
            continue;
        const Text &name = count == 1 ? (isBrief ? unit.oneBriefly : unit.one)
                                      : (isBrief ? unit.manyBriefly : unit.many);
        return Text{"%1 %2 fa", "%1 %2 ago"}.in(language).arg(count).arg(name.in(language));
    }
    return (isBrief ? Text{"ora", "now"} : Text{"pochi secondi fa", "a few seconds ago"})
        .in(language);
}

} // namespace vebo
