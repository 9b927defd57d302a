#include "brains/tools/tool_families.h"

namespace vebo {

namespace {

/// "dark_mode_on" for ComputerAction::darkModeOn
QString word(ComputerAction action) {
    QString word;
    for (const QChar character : enumName(action))
        word += character.isUpper() ? '_' + QString(character.toLower()) : QString(character);
    return word;
}

QJsonObject computerActions() {
    QStringList words;
    for (const ComputerAction action : enumValues<ComputerAction>)
        words.append(word(action));
    return oneOf(words);
}

MadeAction computerSettings(const ToolArgs &args) {
    const auto asked = args.string("action");
    for (const ComputerAction action : enumValues<ComputerAction>)
        if (asked == word(action))
            return action;
    return std::nullopt;
}

MadeAction makeNote(const ToolArgs &args) {
    const auto text = args.string("text");
    return text ? MadeAction(action::MakeNote{*text, args.string("title")}) : std::nullopt;
}

} // namespace

ToolFamily computerTools() {
    return {
        {.name = "computer_settings",
         .description = {"Impostazioni del computer: batteria, modalità scura, luminosità, Wi-Fi",
                         "Computer settings: battery, dark mode, brightness, Wi-Fi"},
         .parameters = {{"action", computerActions(), true}},
         .action = computerSettings},
        // Its former name, which models may still call
        {.name = "mac", .action = computerSettings, .isOffered = false},
        {.name = "window",
         .description = {"Sistema la finestra in primo piano: metà sinistra/destra/alta/bassa, "
                         "massimizza, centra, riduci, schermo intero, altro schermo",
                         "Arranges the front window: left/right/top/bottom half, maximize, center, "
                         "minimize, full screen, next display"},
         .parameters = {{"action", oneOf<WindowAction>(), true}},
         .action =
             [](const ToolArgs &args) { return MadeAction(args.choice<WindowAction>("action")); }},
        {.name = "run_shortcut",
         .description = {"Esegue un comando rapido dell'utente per nome",
                         "Runs one of the user's shortcuts by name"},
         .parameters = {{.name = "name", .isRequired = true}},
         .action =
             [](const ToolArgs &args) {
                 return holding<action::RunShortcut>(args.string("name"));
             }},
        {.name = "make_note",
         .description = {"Salva una nota (text, title facoltativo)",
                         "Saves a note (text, optional title)"},
         .parameters = {{.name = "text", .isRequired = true}, {"title"}},
         .action = makeNote},
    };
}

} // namespace vebo
