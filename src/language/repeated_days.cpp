#include "language/repeated_days.h"

#include "language/vocabulary/time.h"

namespace vebo {

std::optional<RepeatedDays> repeatedDays(const Words &words) {
    RepeatedDays days;
    bool isRepeated = false;
    int before = 0; ///< the weekday that was named last
    for (int i = 0; i < words.count(); ++i) {
        std::string_view word = words[i];
        const int *weekday = meaningOf(word, V::weekdays);
        if (!weekday && word.ends_with('s')) {
            weekday = meaningOf(word.substr(0, word.size() - 1), V::weekdays);
            isRepeated = isRepeated || weekday;
        }
        if (weekday) {
            if (before && isOneOf(words[i - 1], V::upToDays)) {
                isRepeated = true;
                for (int day = before; day != *weekday; day = day % 7 + 1)
                    days.set(size_t(day));
            }
            before = *weekday;
            days.set(size_t(before));
        } else if (isOneOf(word, V::workdays)) {
            isRepeated = true;
            days |= 0b0011'1110;
        } else if (isOneOf(word, V::freeDays)) {
            isRepeated = true;
            days |= 0b1100'0000;
        } else if (isOneOf(word, V::repetitions)) {
            isRepeated = true;
        } else if (!isOneOf(word, V::besideDays) && !isOneOf(word, V::upToDays)) {
            return std::nullopt;
        }
    }
    if (!isRepeated)
        return std::nullopt;
    return days.any() ? days : RepeatedDays(0b1111'1110);
}

bool asksForRepetition(const Words &request) {
    for (int i = 0; i + 1 < request.count(); ++i)
        if (const Words rest = request.from(i); repeatedDays(rest.first(2)) || // "every day"
                                                (rest.count() > 2 && repeatedDays(rest.first(3))))
            return true;
    return false;
}

} // namespace vebo
