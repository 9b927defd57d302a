/*
 * Turns calls of "calendar" and "reminders" into deeds that list, add or change entries. Both
 * tools choose by "action"; when it is missing, a title means add and no title means list. Changes
 * of either kind go through change(), so that events and reminders follow the same rules. ToolArgs
 * sorts what a call says about time into a start, an end and a former time, and minutesIn() makes
 * a length of it. A call that lacks something or contradicts itself gives no deed.
 */
#include "brains/tools/tool_families.h"
#include "language/duration_parser.h"

namespace vebo {

namespace {

std::optional<QString> textOf(const std::optional<When> &when) {
    return when ? std::optional(when->exactText()) : std::nullopt;
}

/// From one hour to the other: "ten pm to six"; or over whole days.
std::optional<int> secondsBetween(const std::optional<When> &start,
                                  const std::optional<When> &end) {
    constexpr int day = 24 * 3600;
    // Known only when both ends name a day; otherwise the times alone must do.
    const auto days = start && end && start->day && end->day
                          ? std::optional(int(start->day->daysTo(*end->day)))
                          : std::nullopt;
    // Both days count: from the 3rd to the 5th is 2 days apart, plus 1, so 3 whole days.
    if (days && !start->time && !end->time)
        return (*days + 1) * day;
    // A time on one side only can't be measured.
    if (!start || !end || !start->time || !end->time)
        return std::nullopt;
    // From 22:00 to 6:00 is -16 hours. Without days, a length of zero or less adds one day, which
    // gives 8 hours, and equal times give 24. With the same day on both sides nothing is added at
    // first, so the last line adds the day; there, equal times stay 0.
    const int length = start->time->secsTo(*end->time);
    const int all = length + days.value_or(length <= 0) * day;
    return all < 0 ? all + day : all;
}

// The first that is known wins: the span from start to end, then "days", then "minutes". "days" is
// read only when the start has no time of day, since it measures whole days.
std::optional<int> minutesIn(const ToolArgs &args, const ToolArgs::Times &times) {
    const auto between = secondsBetween(times.start, times.end);
    const auto days = times.start && !times.start->time ? args.integer("days") : std::nullopt;
    const auto seconds = between ? between : days ? *days * 24 * 3600 : args.seconds("minutes");
    // The parameter is called "minutes" but is read in seconds, like the other two, so one
    // division serves all three. It drops what is left over: 90 seconds are 1 minute.
    return seconds.transform([](int all) { return all / 60; });
}

/// What both have in common: entries can be changed and removed.
MadeDeed change(EntryKind kind, const QString &action, const ToolArgs &args) {
    const auto title = args.string("title");
    auto times = args.times(action == "move" ? ToolArgs::Thing::moved : ToolArgs::Thing::there);
    // References into times, not copies: minutesIn() gets times further down and must see the
    // reminder's end moved to its start.
    auto &[start, end, former] = times;
    if (kind == EntryKind::reminder && !start) // which has no end
        start = std::exchange(end, {});
    // A move may have both, the new time and the one that the entry has now. For other actions
    // both would name the day of the same entry, and it isn't clear which one is meant.
    if (!title || (action != "move" && start && former))
        return std::nullopt;
    // Serves to find the entry for all actions but move, where start is the new time and only
    // former tells the present day.
    const auto day = textOf(start ? start : former);
    if (action == "remove")
        return deed::RemoveEntry{kind, *title, day};
    if (action == "complete")
        return deed::CompleteReminder{*title, day};
    if (action == "rename") {
        const auto name = args.string("new_title");
        return name ? MadeDeed(deed::ChangeEntry{kind, *title, *name, day, true}) : std::nullopt;
    }
    // What remains besides move is a shift by "minutes": 15 gives 15, or -15 for "earlier". No new
    // time is set, so change stays empty.
    if (action != "move") {
        const auto minutes = args.integer("minutes");
        return minutes ? MadeDeed(deed::ChangeEntry{.kind = kind,
                                                    .name = *title,
                                                    .change = {},
                                                    .day = day,
                                                    .minutesLater =
                                                        action == "earlier" ? -*minutes : *minutes})
                       : std::nullopt;
    }
    const auto minutes = minutesIn(args, times);
    // A move needs a new time, except that an event can get just another length, as with "minutes"
    // alone. A reminder has no length.
    if (!start && !end && !(minutes && kind == EntryKind::event))
        return std::nullopt;
    // An empty change means that no new start was given. The end is passed on as until only when
    // no length is known, such as when the call has an end without a start.
    return deed::ChangeEntry{.kind = kind,
                             .name = *title,
                             .change = start ? start->exactText() : QString(),
                             .day = textOf(former),
                             .minutes = minutes,
                             .until = minutes ? std::nullopt : textOf(end)};
}

MadeDeed agenda(const ToolArgs &args) {
    const auto [start, end, former] = args.times(ToolArgs::Thing::asked);
    auto days = args.integer("days");
    // Two days beat the "days" argument, and both count: Monday to Wednesday is 2 days apart, so 3
    // days.
    if (start && start->day && end && end->day)
        days = int(start->day->daysTo(*end->day)) + 1;
    return deed::Agenda{args.day("day"), days};
}

MadeDeed add(const ToolArgs &args) {
    const auto title = args.string("title");
    const ToolArgs::Times times = args.times(ToolArgs::Thing::noted);
    const auto minutes = minutesIn(args, times);
    // An event may go without a length, hence value_or(1), but not with one below a minute. An end
    // that yields no length is refused rather than dropped, and so are a former time and a start
    // in the past.
    if (!title || !times.start || times.former || (times.end && !minutes) ||
        minutes.value_or(1) < 1 || args.isPast(*times.start))
        return std::nullopt;
    return deed::AddEvent{*title, args.momentText(*times.start), minutes, args.wanted()};
}

MadeDeed calendar(const ToolArgs &args) {
    const QString action = args.string("action").value_or(args.has("title") ? "add" : "list");
    return action == "list"  ? agenda(args)
           : action == "add" ? add(args)
                             : change(EntryKind::event, action, args);
}

MadeDeed reminders(const ToolArgs &args) {
    const QString action = args.string("action").value_or(args.has("title") ? "add" : "list");
    if (action == "list")
        return deed::Reminders{args.day("day")};
    if (action != "add")
        return change(EntryKind::reminder, action, args);
    const auto title = args.string("title");
    const auto [start, end, former] = args.times();
    auto due = start ? start : end; // it has no end
    // "minutes" isn't among the offered parameters but is understood when no time is given: a wait
    // of 600 seconds becomes the time that "in 600 seconds" means, counted from now.
    if (const auto wait = due ? std::nullopt : args.seconds("minutes"))
        due = When::of(QString("in %1 seconds").arg(*wait), args.now());
    // Must follow the reading of title, times and minutes, so that only what nobody has read is
    // searched for a duration.
    const bool isUnclear = // "an hour before": without it, the reminder would never come up
        !due && DurationParser::seconds(args.unread().join(' '));
    // A reminder without any time is fine; one with a former or a past time isn't.
    if (!title || former || isUnclear || (due && args.isPast(*due)))
        return std::nullopt;
    return deed::AddReminder{*title, due ? std::optional(args.momentText(*due)) : std::nullopt,
                             args.wanted()};
}

} // namespace

ToolFamily calendarTools() {
    // Shared by both tools, since change() reads the same name for either kind.
    const ToolParameter newTitle{.name = "new_title",
                                 .description = {"il nuovo nome", "the new name"}};
    return {
        {.name = "calendar",
         .description =
             {"Calendario: list legge gli eventi (day: today, tomorrow, un giorno della "
              "settimana o YYYY-MM-DD; days per più giorni); add crea un evento (title, "
              "start \"YYYY-MM-DD HH:mm\", minutes). Un evento che l'utente nomina (title, e day "
              "in cui è ora) cambia con move (nuovo start, minutes di durata), later o earlier (di "
              "quanti minutes), rename (new_title) e remove",
              "Calendar: list reads events (day: today, tomorrow, a weekday or "
              "YYYY-MM-DD; days for several days); add creates an event (title, start "
              "\"YYYY-MM-DD HH:mm\", minutes). An event that the user names (title, and the day on "
              "which it is now) is changed by move (new start, minutes long), later or earlier (by "
              "so many minutes), rename (new_title) and remove"},
         .parameters = {{"action",
                         oneOf({"list", "add", "move", "later", "earlier", "rename", "remove"}),
                         true},
                        {.name = "day", .isTime = true},
                        {"days", integerSchema},
                        {"title"},
                        newTitle,
                        {.name = "start", .isTime = true},
                        {"minutes", integerSchema}},
         .deed = calendar},
        {.name = "reminders",
         .description =
             {"Promemoria: list li legge, add ne crea uno (title, due \"YYYY-MM-DD "
              "HH:mm\" facoltativo). Uno che l'utente nomina (title, e day in cui è ora) cambia "
              "con complete, che lo segna come fatto, move (nuovo due), rename (new_title) e "
              "remove",
              "Reminders: list reads them, add creates one (title, optional due "
              "\"YYYY-MM-DD HH:mm\"). One that the user names (title, and the day on which it is "
              "now) is changed by complete, which marks it done, move (new due), rename "
              "(new_title) and remove"},
         .parameters = {{"action", oneOf({"list", "add", "complete", "move", "rename", "remove"}),
                         true},
                        {"title"},
                        newTitle,
                        {.name = "day", .isTime = true},
                        {.name = "due", .isTime = true}},
         .deed = reminders},
    };
}

} // namespace vebo
