#include "brains/tools/tool_families.h"

namespace vebo {

namespace {

MadeAction calendar(const ToolArgs &args) {
    const auto action = args.string("action");
    const auto title = args.string("title");
    const auto start = args.string("start");
    if (action == "list")
        return ListEvents{args.string("day"), args.integer("days")};
    if (action == "add" && title && start)
        return AddEvent{*title, *start, args.integer("minutes")};
    return std::nullopt;
}

MadeAction reminders(const ToolArgs &args) {
    const auto action = args.string("action");
    const auto title = args.string("title");
    if (action == "list")
        return ListReminders{};
    if (action == "add" && title)
        return AddReminder{*title, args.string("due")};
    if (action == "complete" && title)
        return CompleteReminder{*title};
    return std::nullopt;
}

} // namespace

ToolFamily calendarTools() {
    return {
        {.name = "calendar",
         .description = {"Calendario: list legge gli eventi (day: today, tomorrow, un giorno della "
                         "settimana o YYYY-MM-DD; days per più giorni); add crea un evento (title, "
                         "start \"YYYY-MM-DD HH:mm\", minutes)",
                         "Calendar: list reads events (day: today, tomorrow, a weekday or "
                         "YYYY-MM-DD; days for several days); add creates an event (title, start "
                         "\"YYYY-MM-DD HH:mm\", minutes)"},
         .parameters = {{"action", oneOf({"list", "add"}), true},
                        {"day"},
                        {"days", integerSchema},
                        {"title"},
                        {"start"},
                        {"minutes", integerSchema}},
         .action = calendar},
        {.name = "reminders",
         .description = {"Promemoria: list li legge, add ne crea uno (title, due \"YYYY-MM-DD "
                         "HH:mm\" facoltativo), complete lo segna come fatto (title)",
                         "Reminders: list reads them, add creates one (title, optional due "
                         "\"YYYY-MM-DD HH:mm\"), complete marks one done (title)"},
         .parameters = {{"action", oneOf({"list", "add", "complete"}), true}, {"title"}, {"due"}},
         .action = reminders},
    };
}

} // namespace vebo
