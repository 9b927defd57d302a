#include "brains/tools/tool_families.h"

namespace vebo {

namespace {

/// What is to be cancelled; brains name it by any of these, and only without all of them mean all.
std::optional<QString> name(const ToolArgs &args) {
    if (const auto label = args.string("label"))
        return label;
    if (const auto seconds = args.seconds("seconds"))
        return QString::number(*seconds) + " seconds";
    const auto when = args.times().start;
    return when ? std::optional(when->text()) : std::nullopt;
}

MadeDeed alarm(const ToolArgs &args) {
    const auto [start, end, former] = args.times();
    if (!start || !start->time || end || former)
        return std::nullopt;
    return deed::Alarm{start->time->hour(), start->time->minute(), args.string("label"),
                       args.day("day")};
}

MadeDeed timer(const ToolArgs &args) {
    const QString action = args.string("action").value_or(args.seconds("seconds") ? "start"
                                                          : args.times().start    ? "alarm"
                                                                                  : "");
    if (action == "alarm")
        return alarm(args);
    if (action == "cancel")
        return deed::CancelTimer{{}, name(args)};
    if (action == "status")
        return deed::TimerStatus{};
    const auto seconds = args.seconds("seconds");
    return action == "start" && seconds ? MadeDeed(deed::Timer{*seconds, args.string("label")})
                                        : std::nullopt;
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
                        {.name = "time", .isTime = true},
                        {.name = "day", .isTime = true},
                        {"label"}},
         .deed = timer},
    };
}

} // namespace vebo
