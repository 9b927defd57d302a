#include "language/new_moment.h"

#include <QRegularExpression>

#include "language/day_phrase.h"
#include "language/repeated_days.h"
#include "language/vocabulary/time.h"

namespace vebo {

using Missing = NewMoment::Missing;

static const QTime usualTime(9, 0);

QDateTime nextTime(QTime time, const QDateTime &now) {
    const QDateTime today = existingMoment(now.date(), time);
    return today > now ? today : existingMoment(now.date().addDays(1), time);
}

QTime hourInPlaceOf(QTime before, const When &said, QTime usual, bool mayBeAlarm) {
    const QTime dawn(6, 0), morning(8, 0), evening(18, 0), hour = said.timeNear(usual);
    const bool isEarly = before < morning; // as a flight is
    const bool isByDay = before >= (mayBeAlarm ? morning : dawn) && before <= evening;
    const QTime earliest(isEarly ? 4 : mayBeAlarm ? 5 : 6, 0);
    return said.isBare && isByDay && hour < earliest ? hour.addSecs(12 * 3600) : hour;
}

static QDateTime nextFullHour(const QDateTime &now) {
    return QDateTime(now.date(), QTime(now.time().hour(), 0)).addSecs(3600);
}

/// Said in the evening, "tonight" isn't over yet, and this afternoon is.
static bool lasts(const When &part, const QDateTime &next) {
    const int hour = part.time->hour();
    const int last = hour < 12 ? 12 : hour < 18 ? 18 : 24;
    return part.day->startOfDay().addSecs(last * 3600) >= next;
}

std::expected<NewMoment, Missing> NewMoment::of(const When &when, const QDateTime &now) {
    if (when.day && *when.day < now.date())
        return std::unexpected(Missing::future);
    const QDateTime next = nextFullHour(now);
    if (!when.time) {
        const QDateTime usual = existingMoment(*when.day, usualTime);
        return NewMoment{.at = usual > now ? usual : next, .isWholeDay = true};
    }
    const QDateTime moment = when.moment(now);
    if (moment > now)
        return NewMoment{moment};
    return when.isPart && when.day && lasts(when, next)
               ? std::expected<NewMoment, Missing>(NewMoment{next})
               : std::unexpected(Missing::future);
}

/// "Every day 9:00"
static std::optional<NewMoment> firstOf(const QString &said, const QDateTime &now) {
    static const QRegularExpression clock(R"(\s*\d\d?:\d\d(?: [ap]m)?\z)");
    const QString named = QString(said).remove(clock);
    const auto days = repeatedDays(Request(named).words());
    if (!days)
        return std::nullopt;
    const auto when = When::of(said.sliced(named.size()), now);
    const QTime time = when ? when->time.value_or(usualTime) : usualTime;
    QDateTime first = nextTime(time, now);
    while (!days->test(size_t(first.date().dayOfWeek())))
        first = existingMoment(first.date().addDays(1), time);
    return NewMoment{.at = first, .isRepeated = true};
}

bool NewMoment::saysTomorrow(const QString &words) {
    const Request request(words);
    for (int i = 0; i < request.words().count(); ++i)
        if (const int *const distance = meaningOf(request.words()[i], V::daysFromToday))
            return *distance == 1;
    return false;
}

std::expected<NewMoment, Missing> NewMoment::of(const QString &said, const QDateTime &now) {
    if (const auto first = firstOf(said, now))
        return *first;
    auto when = When::of(said, now);
    if (!when && !said.isEmpty()) // "next week"
        if (const auto days = DayPhrase::parse(said, now.date()))
            when = When{days->first};
    if (!when)
        return std::unexpected(Missing::sense);
    auto moment = of(*when, now);
    const QDate tomorrow = now.date().addDays(1);
    if (moment && isNight(now) && when->day == tomorrow && saysTomorrow(said)) {
        When nearer = *when;
        nearer.day = now.date();
        if (const auto today = of(nearer, now)) {
            moment = today;
            moment->orOn = tomorrow;
        }
    }
    return moment;
}

} // namespace vebo
