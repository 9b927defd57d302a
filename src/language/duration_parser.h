#pragma once

#include <QStringView>

#include <optional>

namespace vebo {

struct ClockTime {
    int hour = 0;   ///< 0 to 23
    int minute = 0; ///< 0 to 59

    bool operator==(const ClockTime &) const = default;
};

/// Reads durations and clock times from Italian and English text, in digits or in words.
namespace DurationParser {

/// "un'ora e mezza", "in twenty five minutes"; absent without a duration of at least one second.
std::optional<int> seconds(QStringView text);

/// "alle sette e mezza di sera", "quarter past seven", "7pm".
std::optional<ClockTime> clockTime(QStringView text);

} // namespace DurationParser
} // namespace vebo
