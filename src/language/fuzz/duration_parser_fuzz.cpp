/*
 * Reads arbitrary bytes as a duration and as a clock time, and aborts on a duration below one
 * second or an impossible time.
 */
#include "language/duration_parser.h"

using namespace vebo;

extern "C" int LLVMFuzzerTestOneInput(const char *data, size_t size) {
    const QString text = QString::fromUtf8(data, qsizetype(size));
    if (const auto seconds = DurationParser::seconds(text); seconds && *seconds < 1)
        std::abort();
    const ClockTime time = DurationParser::clockTime(text).value_or(ClockTime());
    if (!QTime::isValid(time.hour, time.minute, 0))
        std::abort();
    return 0;
}
