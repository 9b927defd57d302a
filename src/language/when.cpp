/*
 * Reads days and hours from text and turns them into moments or text again. Text is first rid of
 * seconds and zones, then read into a SpokenTime, from which the second of() makes a When; only
 * after that is a foreign zone converted to local time. A When keeps its doubts in isBare and
 * isPart, and the other methods settle them once they have something to compare with. Methods that
 * name a single hour need time to be set, while moment(), with() and the text methods cope without
 * it.
 */
#include "language/when.h"

#include <algorithm>

#include <QRegularExpression>
#include <QTimeZone>

#include "language/day_phrase.h"
#include "language/time_reader.h"
#include "language/vocabulary/time.h"
#include "language/words.h"

namespace vebo {

static constexpr int halfDay = 12 * 3600;

// Takes the first zone out of the text. An offset with a minus counts only directly after an hour
// like "T13:00", so the seconds must be gone before.
static std::optional<QTimeZone> takeZone(QString &text) {
    static const QRegularExpression form( // "13:00-14:00" has none
        R"((?<=\d)\s*(?:Z|(?:UTC|GMT)?(?:(?=\+)|(?<=T\d\d:\d\d))([+-]\d\d):?(\d\d)|UTC|GMT)(?![\w:])|)"
        R"(\b[A-Z][A-Za-z]+(?:/[A-Z][A-Za-z_]+)+)");
    const auto match = form.match(text);
    const QString name = match.captured().trimmed();
    const int hours = match.captured(1).toInt();
    const int minutes = match.captured(2).toInt();
    // "+05:30" gives (5 * 60 + 30) * 60 = 19800 seconds. The minutes take the sign of the hours:
    // "-03:30" gives -210 minutes. "Z" and "UTC" capture nothing and give 0.
    const QTimeZone zone = name.contains('/')
                               ? QTimeZone(name.toLatin1())
                               : QTimeZone((hours * 60 + (hours < 0 ? -minutes : minutes)) * 60);
    // An unknown name stays in the text and ends the loop in of().
    if (!match.hasMatch() || !zone.isValid())
        return std::nullopt;
    text.replace(match.capturedStart(), match.capturedLength(), " ");
    return zone;
}

/// Models write a zone without a thought: that of Greenwich says nothing, and the user's own may be
/// that of another season. Only the time of another place is one of its own.
static bool isForeign(const QTimeZone &zone, int year) {
    // January and July stand for the two seasons. For a user at +1 in winter and +2 in summer,
    // "+02:00" equals the July offset and isn't foreign, while "+05:30" differs from both.
    const auto offsetIn = [&](const QTimeZone &zone, int month) {
        return zone.offsetFromUtc(QDateTime({year, month, 1}, {12, 0}, Qt::UTC));
    };
    const QTimeZone own = QTimeZone::systemTimeZone();
    return offsetIn(zone, 1) != 0 && offsetIn(zone, 1) != offsetIn(own, 1) &&
           offsetIn(zone, 7) != offsetIn(own, 7);
}

/// "Three" may be in the afternoon.
static bool isSameOnClock(QTime one, QTime other) {
    return one.minute() == other.minute() && one.hour() % 12 == other.hour() % 12;
}

std::optional<When> When::of(const QString &text, const QDateTime &now) {
    static const QRegularExpression seconds(R"((?<=\d:\d\d):\d\d(?:\.\d+)?)");
    static const QRegularExpression compact(R"(\b(\d{4})(\d\d)(\d\d)T(\d\d)(\d\d)(\d\d)?)");
    // "20261231T130000Z" becomes "2026-12-31 13:00Z", in which takeZone() still finds the "Z"
    // behind a digit.
    QString rest = QString(text).remove(seconds).replace(compact, R"(\1-\2-\3 \4:\5)");
    std::optional<QTimeZone> zone;
    // Each round removes what it found, so this ends. The last zone wins: in "13:00+01:00
    // Europe/Rome" it is the name.
    while (const auto next = takeZone(rest))
        zone = next;
    const Request request(DayPhrase::withDates(rest, now.date()));
    const auto said = TimeReader(request.words()).whole();
    auto when = said ? of(*said, now) : std::nullopt;
    if (!when || (!when->day && !said->time && !said->isFromNow)) // "in the evening"
        return std::nullopt;
    // An hour written with seconds isn't bare. This asks the original text, as the rest has lost
    // them.
    when->isBare = when->isBare && !text.contains(seconds);
    if (zone && when->time) {
        // The offset of a zone depends on the date, so today stands in for a missing day.
        // Conversion may change the day: 01:00 at +09:00 is 17:00 of the day before at +01:00.
        const QDate date = when->day.value_or(now.date());
        const QDateTime here = QDateTime(date, *when->time, *zone).toLocalTime();
        if (isForeign(*zone, date.year()))
            when = When{here.date(), here.time()};
    }
    return when;
}

std::optional<When> When::of(const SpokenTime &said, const QDateTime &now) {
    // A distance may cross midnight: 1200 seconds from 23:50 lead to 00:10 of the next day, so
    // both day and hour are set.
    if (said.seconds) {
        const QDateTime then = now.addSecs(*said.seconds);
        return said.isFromNow && *said.seconds > 0 ? std::optional(When{then.date(), then.time()})
                                                   : std::nullopt;
    }
    When when{{}, said.time, said.isBare};
    if (!said.days.isEmpty()) {
        const auto days = DayPhrase::parse(said.days.join(' '), now.date());
        if (!days || days->first != days->last)
            return std::nullopt;
        when.day = days->first;
        // Midnight as the beginning counts as no hour. An hour from here goes before the usual one
        // below.
        if (!when.time && days->from > QTime(0, 0))
            when.time = days->from;
    }
    if (!when.time) // "Saturday evening"
        when.time = said.usual;
    // Must follow both fallbacks: an hour that they have filled in was not said.
    when.isPart = when.time && !said.time;
    const bool isWeekday = std::ranges::any_of(said.days, [](const QString &word) {
        return meaningOf(QStringView(word), V::weekdays) != nullptr;
    });
    const auto isOver = [&] {
        // The day is set here: isWeekday is asked first, and it holds only with words for days,
        // which have given one above. A bare five is 17:00 to likelyTime(), so at 16:00 it isn't
        // over yet.
        return when.time ? existingMoment(*when.day, when.likelyTime()) <= now
                         : when.day == now.date(); // which nobody calls by its name
    };
    if (isWeekday && isOver()) // "monday at 10" is the next one
        when.day = when.day->addDays(7);
    const bool isToday = std::ranges::any_of(said.days, [](const QString &word) {
        const int *const distance = meaningOf(QStringView(word), V::daysFromToday);
        return distance && *distance == 0;
    });
    const bool isEarly = when.time && when.time->hour() < SpokenTime::firstHour;
    const bool isLate = (isToday && when.time == QTime(0, 0)) || (isEarly && said.isOfNight);
    // "Tonight at two" moves to tomorrow when said at 22:00, but stays today when said at 01:00.
    // Nothing is earlier than midnight, so that hour of today moves on in any case.
    const bool isComing = isToday && isEarly && now.time() < when.time; // said in that night
    if (when.day && isLate && !isComing) // "tonight at two", or at midnight, which ends the day
        when.day = when.day->addDays(1);
    return when;
}

QDateTime When::moment(const QDateTime &now) const {
    if (!time)
        return {};
    // The likelier reading goes first, which matters below when the day is known.
    QList<QTime> times{likelyTime()};
    if (isBare)
        times += times.first().addSecs(halfDay);
    QDateTime next;
    const auto isFarInTheNight = [&](const QDateTime &then) { // "at five", said in the evening
        // At 20:00 five in the morning is nine hours away and is passed over for 17:00 tomorrow.
        // At 23:30 it is near enough to be meant.
        return !day && isBare && then.time() < QTime(6, 0) && now.secsTo(then) > 6 * 3600;
    };
    // With a day, the first reading still to come wins: "9:00" for today, asked at 10:00, becomes
    // 21:00. Without one, the earliest of today and tomorrow wins.
    for (const QDate &date : day ? QList{*day} : QList{now.date(), now.date().addDays(1)})
        for (const QTime &one : times)
            if (const QDateTime then = existingMoment(date, one);
                then > now && !isFarInTheNight(then) && (!next.isValid() || (!day && then < next)))
                next = then;
    // Without a day, tomorrow has a moment that passes, so the day is read only where there is
    // one. The result is then not in the future.
    return next.isValid() ? next : existingMoment(*day, times.first());
}

QTime When::timeNear(QTime usual) const {
    const QTime other = time->addSecs(halfDay);
    const auto distance = [&](const QTime &one) {
        const int seconds = std::abs(usual.secsTo(one));
        // The clock is a circle: from 23:00 to 01:00 secsTo() tells 22 hours, but the shorter way
        // is 2.
        return std::min(seconds, 2 * halfDay - seconds);
    };
    // On a tie the hour stays as said: 7:00 and 19:00 are both six hours from 13:00.
    return isBare && distance(other) < distance(*time) ? other : *time;
}

QTime When::likelyTime(bool isOfTimetable) const {
    const bool isRound = time->minute() % 15 == 0;
    // 5:00 is nearer to 13:00 as 17:00. 5:40 is 4:50 from 10:30, and 17:40 is 7:10 from it, so the
    // morning stays.
    return timeNear(isRound && !isOfTimetable ? QTime(13, 0) : QTime(10, 30));
}

QTime When::timeLike(QTime before) const {
    const auto fits = [this](QTime one) {
        const int hour = one.hour();
        return time->hour() < 12   ? hour >= 5 && hour < 12
               : time->hour() < 18 ? hour >= 12 && hour < 18
                                   : hour >= 18;
    };
    const QTime other = before.addSecs(halfDay);
    // For an evening, 8:00 before becomes 20:00. With 15:00 before, neither 15:00 nor 3:00 fits,
    // so the part's usual hour is taken.
    return !isPart || !time ? time.value_or(before)
           : fits(before)   ? before
           : fits(other)    ? other
                            : *time;
}

std::optional<When> When::with(const When &other) const {
    const bool isLess = isBare || isPart; // "7:00" and "7 pm", "tonight" and "20:00"
    const When &clock = !time || (isLess && other.time) ? other : *this;
    const bool isSameDay = !day || !other.day || day == other.day;
    // A part of the day contradicts no hour. A bare 7:00 agrees with 19:00, as both are 7 modulo
    // 12, and the clock chosen above is then 19:00.
    const bool isSameTime = !time || !other.time || time == other.time || isPart || other.isPart ||
                            ((isBare || other.isBare) && isSameOnClock(*time, *other.time));
    return isSameDay && isSameTime
               ? std::optional(When{day ? day : other.day, clock.time, clock.isBare, clock.isPart})
               : std::nullopt;
}

QString When::text() const {
    QStringList parts;
    if (day)
        parts += day->toString(Qt::ISODate);
    // The missing zero tells a bare "1:00" from "01:00".
    if (time)
        parts += time->toString(isBare ? "H:mm" : "HH:mm");
    return parts.join(' ');
}

QString When::exactText() const {
    // From 10 to 12 both formats look alike, so only there "am" or "pm" is needed.
    const bool looksBare = time && !isBare && time->hour() >= 10 && time->hour() <= 12;
    return looksBare ? (When{day}.text() + time->toString(" h:mm ap")).trimmed() : text();
}

QDateTime existingMoment(QDate day, QTime time) {
    const QDateTime onTime(day, time);
    return onTime.isValid() ? onTime : QDateTime(day, time.addSecs(3600));
}

} // namespace vebo
