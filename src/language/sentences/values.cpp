/*
 * Reads dates, days and levels from the words in a slot. isDate and dayNamed serve handlers that
 * need a day: a date is kept nearly as spoken, and other phrases are cut down to their day words.
 * levelNamed reads digits, then special words, then number words. An empty optional means that the
 * words name no such value.
 */
#include "language/sentences/values.h"

#include <algorithm>
#include <charconv>

#include <QRegularExpression>

#include "language/day_phrase.h"
#include "language/duration_words.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/time.h"

namespace vebo::sentences {

// Apart from zero, these are at least 10, so setVolume doesn't take any of them for a level out of
// ten. The minimum is 10 and not silence.
static constexpr V::Meaning<int> levels[] = {
    {"zero", 0},  {"hundred", 100}, {"meta", 50},  {"half", 50},   {"massimo", 100},
    {"max", 100}, {"maximum", 100}, {"full", 100}, {"minimo", 10}, {"minimum", 10},
};

bool isDate(const Words &words) {
    static const QRegularExpression article(R"(^(?:il|lo|la|l|the)\s+)");
    const Words date = words.skip(V::definiteArticles);
    constexpr V::Phrase later[] = {"a otto", "a quindici"};
    // A first look for anything date-like, to be confirmed by DayPhrase below. A single number
    // word needs its article: "il venti" may be a date, "venti" alone may not.
    bool mayBe = words.suffix(later) || // "martedì a otto"
                 (words.count() == 2 && date.count() == 1 && DurationWords::number(date.word(0))) ||
                 date.containsAnyOf(V::longUnits) || // "in two weeks", "il tre gennaio"
                 (date.count() > 1 && DurationWords::number(date.word(0)));
    for (int i = 0; i < date.count(); ++i)
        mayBe = mayBe || beginsWithDigit(date[i]) || meaningOf(date[i], V::dayOrdinals);
    // The answer depends on the current date, which withDates uses to resolve the words.
    return mayBe && DayPhrase::dateOf(DayPhrase::withDates(words.normalized(), QDate::currentDate())
                                          .remove(article)
                                          .trimmed());
}

std::optional<QString> dayNamed(const Words &words) {
    // "The 3rd of may" loses its article, while the two words of "il venti" are kept together.
    if (isDate(words)) // "il venti" is no day without its article
        return (words.count() > 2 ? words.skip(V::definiteArticles) : words).normalized();
    QStringList day;
    bool isEvening = false;
    for (int i = 0; i < words.count(); ++i) {
        if (words[i] == "after")
            day += "day after"; // tomorrow
        if (isOneOf(words[i], V::dayWords) || words.from(i).prefix(V::freeDays) ||
            words[i] == "prossimo")
            day += words.word(i).toString();
        isEvening = isEvening || words[i] == "evening" || words[i] == "sera";
    }
    // "This" alone names no day, so it becomes today, or tonight if an evening word was there:
    // "questa sera" gives "stasera", "this morning" gives "today".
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
        // "250" is cut to 100. In "30%" the parsing stops at the sign and gives 30.
        return std::min(level, 100);
    }
    if (const int *const level = meaningOf(words[0], levels))
        return *level;
    const QStringView word = words.word(0);
    // An article can count as one in a duration, but "a" or "un" is no level.
    const auto number = DurationWords::isArticle(word) ? std::nullopt : DurationWords::number(word);
    return number ? std::optional(int(*number)) : std::nullopt;
}

} // namespace vebo::sentences
