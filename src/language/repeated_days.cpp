/*
 * Reads phrases of repetition into a set of weekdays. repeatedDays() gives up at the first word it
 * can't place, gathers bits as it goes and settles exceptions and defaults after the loop.
 * namesRepetition() searches a longer text instead, and hands repeatedDays() runs of two to four
 * words.
 */
#include "language/repeated_days.h"

#include "language/duration_words.h"
#include "language/vocabulary/time.h"

namespace vebo {

// Bit n stands for weekday n, so bit 0 stays clear.
static constexpr RepeatedDays everyDay = 0b1111'1110;

std::optional<RepeatedDays> repeatedDays(const Words &words) {
    RepeatedDays days, others;
    constexpr V::Phrase timesOfDays[] = {"mattine",  "sere",     "notti", "pomeriggi",
                                         "mornings", "evenings", "nights"};
    bool isRepeated = false, isExcepted = false; ///< "every day but Friday"
    bool namesDays = false;                      ///< and not "tutti e due"
    int before = 0;                              ///< the weekday that was named last
    for (int i = 0; i < words.count(); ++i) {
        std::string_view word = words[i];
        const int *weekday = meaningOf(word, V::weekdays);
        if (!weekday && word.ends_with('s')) {
            weekday = meaningOf(word.substr(0, word.size() - 1), V::weekdays);
            isRepeated = isRepeated || weekday;
        }
        if (isOneOf(word, V::exceptions)) {
            isExcepted = true;
            // Days named so far are set aside, and those that follow are taken from them at the
            // end. With none named, as in "every day but Friday", they are taken from the whole
            // week.
            others = days.any() ? days : everyDay;
            days.reset();
            before = 0;
        } else if (weekday) {
            if (before && isOneOf(words[i - 1], V::upToDays)) {
                isRepeated = true;
                // "Friday to Monday" sets 5, 6 and 7, then 7 % 7 + 1 = 1 ends the loop; the last
                // day is set below. A weekday named before means that i is at least 1, so words[i
                // - 1] exists.
                for (int day = before; day != *weekday; day = day % 7 + 1)
                    days.set(size_t(day));
            }
            before = *weekday;
            days.set(size_t(before));
        } else if (isOneOf(word, V::workdays)) {
            isRepeated = true;
            days |= 0b0011'1110;
        } else if (const int weekend = words.from(i).prefix(V::freeDays)) {
            // Stops on the phrase's last word, since the loop itself steps past it.
            i += weekend - 1;
            isRepeated = true;
            days |= 0b1100'0000;
        } else if (isOneOf(word, V::repetitions)) {
            isRepeated = true;
            namesDays |= word == "daily";
        } else if (!isOneOf(word, V::besideDays) && !isOneOf(word, V::upToDays)) {
            return std::nullopt;
        }
        namesDays |= isOneOf(word, V::longUnits) || isOneOf(word, timesOfDays) ||
                     DurationWords::period(words.word(i));
    }
    if (isExcepted)
        days = others & ~days;
    // "Friday" alone has a day but no repetition, and an exception that leaves no day is no answer
    // either.
    if (!isRepeated || !(namesDays || days.any()) || (isExcepted && days.none()))
        return std::nullopt;
    // "every morning" sets no bit and so means the whole week.
    return days.any() ? days : everyDay;
}

bool namesRepetition(const Words &words) {
    constexpr auto often = V::joined(V::workdays, {"daily", "monthly", "nightly", "weekly"});
    constexpr int longest = 3;                        // "every other day"
    const auto isPlural = [](std::string_view word) { // "Mondays", and not "tues"
        return word.ends_with('s') && !meaningOf(word, V::weekdays) &&
               meaningOf(word.substr(0, word.size() - 1), V::weekdays);
    };
    const auto isTime = [&](int place) {
        return isOneOf(words[place], V::longUnits) || meaningOf(words[place], V::weekdays) ||
               DurationWords::period(words.word(place)) ||
               DurationWords::unitSeconds(words.word(place)) > 60;
    };
    for (int i = 0; i < words.count(); ++i) {
        const std::string_view word = words[i];
        if (isOneOf(word, often) || isPlural(word))
            return true;
        // Tries each of the next three words as a time by itself, and then the whole run from the
        // repeating word up to it.
        for (int next = i + 1; next <= i + longest && next < words.count(); ++next)
            if (isOneOf(word, V::repetitions) &&
                (isTime(next) || repeatedDays(words.from(i).first(next - i + 1))))
                return true;
    }
    return false;
}

} // namespace vebo
