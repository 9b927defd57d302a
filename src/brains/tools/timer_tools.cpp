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

MadeDeed alarm(const ToolArgs &args, bool isChange = false) {
    const auto [start, end, former] = args.times();
    if (!start || !start->time || end || (former && !isChange))
        return std::nullopt;
    const auto label = args.string("label");
    if (isChange)
        return deed::ChangeAlarm{*start->time, args.day("day"),
                                 former ? std::optional(former->text()) : label};
    return deed::Alarm{start->time->hour(), start->time->minute(), label, args.day("day")};
}

MadeDeed timer(const ToolArgs &args) {
    const QString action = args.string("action").value_or(args.seconds("seconds") ? "start"
                                                          : args.times().start    ? "alarm"
                                                                                  : "");
    if (action == "alarm")
        return alarm(args);
    if (action == "change" && args.times().start)
        return alarm(args, true);
    if (action == "cancel")
        return deed::CancelTimer{{}, name(args)};
    if (action == "status") { // of all, the named one too
        args.string("label");
        return deed::TimerStatus{};
    }
    const auto seconds = args.seconds("seconds");
    if (seconds && (action == "more" || action == "less" || action == "change"))
        return deed::ChangeTimer{action == "less" ? -*seconds : *seconds, action != "change",
                                 args.string("label")};
    return action == "start" && seconds ? MadeDeed(deed::Timer{*seconds, args.string("label")})
                                        : std::nullopt;
}

} // namespace

ToolFamily timerTools() {
    return {
        {.name = "timer",
         .description =
             {"Timer e sveglie: start (seconds), alarm (time HH:mm, day), cancel, status; a un "
              "timer avviato more e less danno o tolgono seconds, change dà una nuova durata, "
              "a una sveglia un nuovo time",
              "Timers and alarms: start (seconds), alarm (time HH:mm, day), cancel, status; more "
              "and less change a running timer by seconds, change gives it a new length, "
              "and an alarm a new time"},
         .parameters = {{"action",
                         oneOf({"start", "alarm", "more", "less", "change", "cancel", "status"}),
                         true},
                        {"seconds", integerSchema},
                        {.name = "time", .isTime = true},
                        {.name = "day", .isTime = true},
                        {"label"}},
         .deed = timer},
    };
}

} // namespace vebo
