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

/// Models use other units, too: {"minutes": 20}, {"duration": 3, "unit": "minutes"}.
std::optional<int> length(const ToolArgs &args) {
    QString words;
    for (const char *unit : {"hours", "ore", "minutes", "minuti"})
        if (const auto count = args.string(unit))
            words += *count + ' ' + unit + ' ';
    const QString rest = args.string("seconds").value_or(QString());
    if (const auto unit = args.string("unit"))
        return DurationParser::seconds(rest + ' ' + *unit);
    if (!words.isEmpty())
        return DurationParser::seconds(rest.isEmpty() ? words : words + rest + " seconds");
    const auto seconds = args.integer("seconds");
    return seconds ? seconds : DurationParser::seconds(rest);
}

MadeDeed timer(const ToolArgs &args) {
    const auto seconds = length(args);
    const QString action = args.string("action").value_or(seconds               ? "start"
                                                          : args.string("time") ? "alarm"
                                                                                : "");
    const auto label = args.string("label");
    if (action == "start") {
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
