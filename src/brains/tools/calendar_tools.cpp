#include "brains/tools/tool_families.h"

namespace vebo {

namespace {

/// What both have in common: entries can be changed and removed.
MadeDeed change(EntryKind kind, const ToolArgs &args, const char *when) {
    const auto title = args.string("title");
    const auto time = args.string(when);
    if (title && args.string("action") == "remove")
        return deed::RemoveEntry{kind, *title, args.string("day") ? args.string("day") : time};
    if (title && time && args.string("action") == "move")
        return deed::ChangeEntry{kind, *title, *time, args.string("day")};
    return std::nullopt;
}

MadeDeed calendar(const ToolArgs &args) {
    const auto title = args.string("title");
    const auto start = args.string("start");
    const QString action = args.string("action").value_or(title && start ? "add" : "list");
    if (action == "list")
        return deed::Agenda{args.string("day"), args.integer("days")};
    if (action == "add" && title && start)
        return deed::AddEvent{*title, *start, args.integer("minutes")};
    return change(EntryKind::event, args, "start");
}

MadeDeed reminders(const ToolArgs &args) {
    const auto title = args.string("title");
    const QString action = args.string("action").value_or(title ? "add" : "list");
    if (action == "list")
        return deed::Reminders{};
    if (action == "add" && title)
        return deed::AddReminder{*title, args.string("due")};
    if (action == "complete" && title)
        return deed::CompleteReminder{*title};
    return change(EntryKind::reminder, args, "due");
}

} // namespace

ToolFamily calendarTools() {
    return {
        {.name = "calendar",
         .description =
             {"Calendario: list legge gli eventi (day: today, tomorrow, un giorno della "
              "settimana o YYYY-MM-DD; days per più giorni); add crea un evento (title, "
              "start \"YYYY-MM-DD HH:mm\", minutes); move sposta (title, day, nuovo start) e "
              "remove toglie (title, day) un evento che l'utente nomina",
              "Calendar: list reads events (day: today, tomorrow, a weekday or "
              "YYYY-MM-DD; days for several days); add creates an event (title, start "
              "\"YYYY-MM-DD HH:mm\", minutes); move (title, day, new start) and remove "
              "(title, day) change an event that the user names"},
         .parameters = {{"action", oneOf({"list", "add", "move", "remove"}), true},
                        {"day"},
                        {"days", integerSchema},
                        {"title"},
                        {"start"},
                        {"minutes", integerSchema}},
         .deed = calendar},
        {.name = "reminders",
         .description = {"Promemoria: list li legge, add ne crea uno (title, due \"YYYY-MM-DD "
                         "HH:mm\" facoltativo), complete lo segna come fatto (title), move "
                         "sposta e remove toglie uno che l'utente nomina",
                         "Reminders: list reads them, add creates one (title, optional due "
                         "\"YYYY-MM-DD HH:mm\"), complete marks one done (title), "
                         "move and remove change one that the user names"},
         .parameters = {{"action", oneOf({"list", "add", "complete", "move", "remove"}), true},
                        {"title"},
                        {"due"}},
         .deed = reminders},
    };
}

} // namespace vebo
