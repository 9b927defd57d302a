#include <limits>

#include "brains/tools/tool_families.h"
#include "language/duration_parser.h"

namespace vebo {

namespace {

MadeAction timer(const ToolArgs &args) {
    const QString action = args.string("action").value_or(QString());
    const auto label = args.string("label");
    if (action == "start") {
        auto seconds = args.integer("seconds");
        if (!seconds)
            seconds = DurationParser::seconds(args.string("seconds").value_or(QString()));
        if (seconds > 0 && seconds < std::numeric_limits<int>::max()) // not one that was clamped
            return StartTimer{*seconds, label};
    } else if (action == "alarm") {
        if (const auto time = DurationParser::clockTime(args.string("time").value_or(QString())))
            return SetAlarm{time->hour, time->minute, label, args.string("day")};
    } else if (action == "cancel") {
        return CancelTimers{label, {}};
    } else if (action == "status") {
        return AskTimers{};
    }
    return std::nullopt;
}

} // namespace

ToolFamily timerTools() {
    return {
        {.name = "timer",
         .description =
             {"Timer e sveglie: start (seconds), alarm (time HH:mm, day), cancel, status",
              "Timers and alarms: start (seconds), alarm (time HH:mm, day), cancel, status"},
         .parameters = {{"action", oneOf({"start", "alarm", "cancel", "status"}), true},
                        {"seconds", integerSchema},
                        {"time"},
                        {"day"},
                        {"label"}},
         .action = timer},
    };
}

} // namespace vebo
