#include "language/duration_parser.h"

#include "language/day_phrase.h"
#include "language/time_reader.h"

namespace vebo {

/// People say a time in a short text; a pasted page isn't searched to its end.
static QString startOf(QStringView text) {
    constexpr qsizetype longestRead = 10'000;
    return text.first(std::min(text.size(), longestRead)).toString();
}

std::optional<int> DurationParser::seconds(QStringView text) {
    const Request request(startOf(text));
    const TimeReader reader(request.words());
    for (int place = 0; place < request.words().count(); ++place)
        if (const auto length = reader.lengthAt(place)) {
            const auto next = reader.lengthAt(length->end); // "5 minutes, 10 minutes" are two
            return *length->seconds > 0 && !next ? length->seconds : std::nullopt;
        }
    return std::nullopt;
}

std::optional<ClockTime> DurationParser::clockTime(QStringView text) {
    const Request request(DayPhrase::withDates(startOf(text), QDate::currentDate()));
    for (const SpokenTime &said : TimeReader(request.words()).all())
        if (said.time && !said.count)
            return ClockTime{said.time->hour(), said.time->minute()};
    return std::nullopt;
}

} // namespace vebo
