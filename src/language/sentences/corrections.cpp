/*
 * Works out what an earlier duration or moment becomes when a follow-up such as "no, 10 minutes"
 * corrects it. Both public functions match the request against patterns built on the first call,
 * and the number added with each pattern comes back as kind, which decides how the slots are read.
 * A duration is replaced outright. A moment is either rebuilt by moved, which asks timeNear for
 * the hour, or shifted from the old one. Where no pattern matches, the result is empty.
 */
#include "language/day_phrase.h"
#include "language/duration_parser.h"
#include "language/sentences/sentences.h"
#include "language/when.h"

namespace vebo::sentences {

namespace {

/// "At 8" is in the evening when that is nearer to what it corrects.
QTime timeNear(const QTime &before, const Words &said) {
    // With one of these words the hour stays as read, so "2 at night" cannot become 14:00, however
    // near that is.
    constexpr V::Phrase morning[] = {"am",    "a m",     "mattina", "mattino",
                                     "notte", "morning", "night"};
    const auto time = DurationParser::clockTime(said.normalized());
    const QTime early(time->hour, time->minute);
    const bool mayBeLate = time->hour <= 12 && !said.holds(morning);
    // QTime::addSecs wraps at midnight, so 12:15 gives 00:15 and not an invalid time.
    const QTime late = early.addSecs(12 * 3600);
    const auto distance = [&](const QTime &one) { return std::abs(before.secsTo(one)); };
    // When 20:00 is corrected to "9", 21:00 is one hour off and 09:00 eleven, so 21:00 wins. A tie
    // keeps the early time: from 14:00, "8" is six hours off either way and gives 08:00.
    return mayBeLate && distance(late) < distance(early) ? late : early;
}

QDateTime moved(const Found &found, const QDateTime &before, const QDateTime &now) {
    const Words day = found["day"];
    const Words time = found["time"];
    const auto days = DayPhrase::parse(day.normalized(), now.date());
    const QDate date = day && days ? days->first : before.date();
    const QDateTime moment =
        existingMoment(date, time ? timeNear(before.time(), time) : before.time());
    // A named day stands even if its moment has passed. Otherwise a moment that is not after now
    // moves on one day: on Monday at 21:00, changing 22:00 to "8" gives 20:00, which is over, so
    // Tuesday at 20:00.
    return day || moment > now ? moment : moment.addDays(1);
}

} // namespace

std::optional<int> correctedDuration(const Words &request, int before) {
    static const Patterns corrections = [] {
        Patterns patterns;
        patterns.add("(no|anzi|scusa) [facciamo|fallo|fai|mettilo|cambialo|meglio] [a|in|di|da] "
                     "{duration} [invece]|[no|scusa|aspetta] (volevo dire|intendevo) [di|da] "
                     "{duration}|[aspetta] (facciamo|fallo|fai|mettilo|cambialo|meglio) "
                     "[a|in|di|da] {duration} [invece]|(no|sorry|actually) [make|change|set|i "
                     "meant] [it|that] [to|for|rather] {duration} [instead|rather]|[wait] (make|"
                     "change|set) (it|that) [to|for|rather] {duration} [instead|rather]|[wait] i "
                     "meant {duration}",
                     0);
        patterns.add("(no|anzi|scusa) {count}|[no|anzi|scusa] (facciamo|meglio|volevo dire|"
                     "intendevo) {count}|(no|sorry|actually) {count}|[no|sorry|actually] (make it|"
                     "i meant) {count}",
                     1);
        return patterns;
    }();
    std::optional<int> seconds;
    corrections.match(request, {}, [&](int kind, const Found &found) {
        // A bare count takes the largest unit that divides the old duration: "no, 5" means 5 hours
        // after 7200 seconds, 5 minutes after 5400 and 5 seconds after 90.
        const QString unit = before % 3600 == 0 ? " hours"
                             : before % 60 == 0 ? " minutes"
                                                : " seconds";
        seconds = DurationParser::seconds(kind == 0 ? found["duration"].normalized()
                                                    : found["count"].normalized() + unit);
        return true;
    });
    return seconds;
}

std::optional<QDateTime> correctedMoment(const Words &request, const QDateTime &before,
                                         const QDateTime &now) {
    enum Kind { other, later, earlier };
    static const Patterns corrections = [] {
        Patterns patterns;
        patterns.add(
            "(<anzi> [<mettilo>]|<mettilo>) <nuovo momento> [invece]|<nuovo momento> invece",
            other);
        patterns.add("(<oh no> [<make it>]|<make it>) <new moment> [instead|rather]|"
                     "<new moment> instead",
                     other);
        patterns.add("[<anzi>] ([<mettilo>] {duration} (dopo|piu tardi|avanti|in avanti)|"
                     "(spostalo|spostala|rimandalo|rimandala|posticipalo|posticipala) [avanti] di "
                     "{duration} [dopo|avanti|in avanti])",
                     later);
        patterns.add("[<oh no>] ([<make it>] {duration} later|(move|push|put|shift|delay|postpone) "
                     "(it|that) [back] [by] {duration} [later|back])",
                     later);
        patterns.add(
            "[<anzi>] ([<mettilo>] [di] {duration} (prima|indietro)|(anticipalo|anticipala) "
            "di {duration})",
            earlier);
        patterns.add("[<oh no>] ([<make it>] [by] {duration} earlier|(bring|move|pull) (it|that) "
                     "forward [by] {duration})",
                     earlier);
        return patterns;
    }();
    std::optional<QDateTime> moment;
    corrections.match(request, {}, [&](int kind, const Found &found) {
        const int seconds = DurationParser::seconds(found["duration"].normalized()).value_or(0);
        // A shift starts from the old moment and ignores now: "10 minutes earlier" turns 08:00
        // into 07:50.
        moment = kind == other ? moved(found, before, now)
                               : before.addSecs(kind == later ? seconds : -seconds);
        return true;
    });
    return moment;
}

} // namespace vebo::sentences
