#include "language/duration_parser.h"

#include "language/clock_reader.h"
#include "language/duration_reader.h"
#include "language/text_normalizer.h"

namespace vebo::DurationParser {
namespace {

/// People say a time in a short text; a pasted page isn't searched to its end.
QString normalizedStart(QStringView text) {
    constexpr qsizetype longestRead = 10'000;
    return TextNormalizer::normalize(text.first(std::min(text.size(), longestRead)));
}

} // namespace

std::optional<int> seconds(QStringView text) {
    const QString normalized = normalizedStart(text);
    return DurationReader(QStringView(normalized).split(u' ')).seconds();
}

std::optional<ClockTime> clockTime(QStringView text) {
    const QString normalized = normalizedStart(text);
    return ClockReader(QStringView(normalized).split(u' ')).time();
}

} // namespace vebo::DurationParser
