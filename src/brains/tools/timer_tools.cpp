#include <limits>

#include "brains/tools/tool_families.h"
#include "language/duration_parser.h"

namespace vebo {

namespace {

/// What is to be cancelled; brains name it by any of these, and only without all of them mean all.
std::optional<QString> name(const ToolArgs &args) {
    if (const auto label = args.string("label"))
        return label;
    if (const auto seconds = args.integer("seconds"); seconds > 0)
        return QString::number(*seconds) + " seconds";
    const QString moment =
        args.string("day").value_or(QString()) + ' ' + args.string("time").value_or(QString());
    return moment == " " ? std::nullopt : std::optional(moment.trimmed());
}

MadeDeed timer(const ToolArgs &args) {
    const QString action = args.string("action").value_or(args.string("seconds") ? "start"
                                                          : args.string("time")  ? "alarm"
                                                                                 : "");
    const auto label = args.string("label");
    if (action == "start") {
        auto seconds = args.integer("seconds");
        if (!seconds)
            seconds = DurationParser::seconds(args.string("seconds").value_or(QString()));
        if (seconds > 0 && seconds < std::numeric_limits<int>::max()) // not one that was clamped
            return deed::Timer{*seconds, label};
    } else if (action == "alarm") {
        if (const auto time = DurationParser::clockTime(args.string("time").value_or(QString())))
            return deed::Alarm{time->hour, time->minute, label, args.string("day")};
    } else if (action == "cancel") {
        return deed::CancelTimer{{}, name(args)};
    } else if (action == "status") {
        return deed::TimerStatus{};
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
         .deed = timer},
    };
}

} // namespace vebo
