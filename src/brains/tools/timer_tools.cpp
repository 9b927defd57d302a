/*
 * Turns the calls of one tool into deeds that set, change, cancel or report timers and alarms. The
 * action and the presence of a length choose the path: a length leads to a timer, and without one
 * a moment is looked for and leads to an alarm. Both are searched in all fields about time, so the
 * brain need not pick the right one. Where neither is found, setting or changing makes no deed.
 */
#include "brains/tools/tool_families.h"

namespace vebo {

namespace {

/// "At", "until" and "end" are the same here.
std::optional<When> ringing(const ToolArgs &args) {
    // A call that also says a former moment is about changing something, so it gives no hour for
    // an alarm to be set or cancelled.
    const auto [start, end, former] = args.times();
    return former ? std::nullopt : start ? start : end;
}

/// What is to be cancelled or changed; brains name it by some of these, and only without all of
/// them mean all.
std::optional<QString> name(const ToolArgs &args, std::optional<int> seconds,
                            const std::optional<When> &when) {
    // The parts are joined into one text: label "pasta" and 300 seconds give "pasta 300 seconds".
    QStringList name;
    for (const auto &part :
         {args.string("label"),
          seconds ? std::optional(QString("%1 seconds").arg(*seconds)) : std::nullopt,
          when ? std::optional(when->text()) : std::nullopt})
        name += part ? QStringList(*part) : QStringList();
    // Asked for only to note it as read; the value itself changes nothing.
    args.value("all"); // {"all": true}
    return name.isEmpty() ? std::nullopt : std::optional(name.join(' '));
}

MadeDeed alarm(const ToolArgs &args) {
    const auto when = ringing(args);
    // An alarm told by a length, such as {"duration": "20 minutes"}, becomes a timer of 1200
    // seconds with the last flag set. A moment goes first, and then no length is looked for.
    if (const auto wait = when ? std::nullopt : args.seconds("seconds"))
        return deed::Timer{*wait, args.string("label"), true};
    if (!when || !when->time)
        return std::nullopt;
    // The day of the moment goes through dayOf(), which may keep the word "tomorrow". Without one,
    // the day field's own words are passed on.
    const auto day = when->day ? std::optional(args.dayOf(*when)) : args.day("day"); // "every day"
    return deed::Alarm{.hour = when->time->hour(),
                       .minute = when->time->minute(),
                       .label = args.string("label"),
                       .day = day,
                       .wanted = args.wanted()};
}

MadeDeed changeAlarm(const ToolArgs &args) {
    // With Thing::there the new hour comes as start and the present one as former: {"old_time":
    // "07:00", "new_time": "08:00"} moves the alarm known by 07:00 to 08:00.
    const auto [start, end, former] = args.times(ToolArgs::Thing::there);
    const auto when = start ? start : end;
    if (!when || !when->time)
        return std::nullopt;
    const auto day = when->day ? std::optional(When{when->day}.text()) : std::nullopt;
    return deed::ChangeAlarm{*when->time, day, name(args, {}, former)};
}

MadeDeed timer(const ToolArgs &args) {
    // Read before the action is looked at, so that a label is noted even for status, which has no
    // use for it.
    const auto label = args.string("label");
    const QString action = args.string("action").value_or("start");
    if (action == "cancel")
        return deed::CancelTimer{{}, name(args, args.seconds("seconds"), ringing(args))};
    if (action == "status") // of all, the named one too
        return deed::TimerStatus{};
    // For an alarm the length is left to alarm(), which asks for a moment first.
    const auto seconds = action == "alarm" ? std::nullopt : args.seconds("seconds");
    if (!seconds)
        return action == "start" || action == "alarm" ? alarm(args) : changeAlarm(args);
    if (action == "start")
        return deed::Timer{*seconds, label};
    // "less" with 120 gives -120. The second value is true for a shift of the present length and
    // false for "change", which replaces it.
    return deed::ChangeTimer{action == "less" ? -*seconds : *seconds, action != "change", label};
}

} // namespace

// Time and day are marked isTime, so ToolFitting matches no other field to them by likeness and
// leaves such fields to times().
ToolFamily timerTools() {
    return {
        {.name = "timer",
         .description =
             {"Timer e sveglie: start (seconds), alarm (time HH:mm, day), status, cancel (label, o "
              "time e day); more e less danno o tolgono seconds, change dà a un timer una nuova "
              "durata (label, seconds) e a una sveglia un'altra ora (label: il nome o l'ora di "
              "adesso, day in cui è adesso, nuovo time \"YYYY-MM-DD HH:mm\")",
              "Timers and alarms: start (seconds), alarm (time HH:mm, day), status, cancel (label, "
              "or time and day); more and less add or take seconds, change gives a timer a new "
              "length (label, seconds) and an alarm another hour (label: its name or present "
              "hour, day on which it is now, new time \"YYYY-MM-DD HH:mm\")"},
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
