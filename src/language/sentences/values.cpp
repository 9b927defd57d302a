#include "language/sentences/values.h"

#include <algorithm>
#include <charconv>

#include "language/duration_words.h"
#include "language/vocabulary/time.h"

namespace vebo::sentences {

namespace {

/// For levels alone; durations know more numbers.
constexpr V::Meaning<int> levels[] = {
    {"zero", 0},       {"dieci", 10},    {"venti", 20},    {"trenta", 30},  {"quaranta", 40},
    {"cinquanta", 50}, {"sessanta", 60}, {"settanta", 70}, {"ottanta", 80}, {"novanta", 90},
    {"cento", 100},    {"meta", 50},     {"massimo", 100}, {"max", 100},    {"minimo", 10},
    {"ten", 10},       {"twenty", 20},   {"thirty", 30},   {"forty", 40},   {"fifty", 50},
    {"sixty", 60},     {"seventy", 70},  {"eighty", 80},   {"ninety", 90},  {"hundred", 100},
    {"half", 50},      {"full", 100},    {"maximum", 100}, {"minimum", 10},
};

} // namespace

std::optional<QString> dayNamed(const Words &words) {
    QStringList day;
    bool isEvening = false;
    for (int i = 0; i < words.count(); ++i) {
        if (words[i] == "after")
            day += "day after"; // tomorrow
        if (isOneOf(words[i], V::dayWords) || isOneOf(words[i], V::freeDays) ||
            words[i] == "prossimo")
            day += words.word(i).toString();
        isEvening = isEvening || words[i] == "evening" || words[i] == "sera";
    }
    const bool isToday = day.size() == 1 && (day[0] == "this" || day[0] == "questa");
    if (isToday)
        return day[0] == "this" ? (isEvening ? "tonight" : "today")
                                : (isEvening ? "stasera" : "oggi");
    return day.isEmpty() ? std::nullopt : std::optional(day.join(u' '));
}

std::optional<int> levelNamed(const Words &words) {
    if (beginsWithDigit(words[0])) {
        int level = 100; // stays when there are more digits than an int can hold
        std::from_chars(words[0].data(), words[0].data() + words[0].size(), level);
        return std::min(level, 100);
    }
    const int *const level = meaningOf(words[0], levels);
    return level ? std::optional(*level) : std::nullopt;
}

} // namespace vebo::sentences
