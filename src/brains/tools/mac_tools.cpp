/*
 * Offers the computer's settings, the front window, shortcuts and new notes as tools that yield a
 * MadeAction. The words for settings are derived from the names of MacAction, by the same function
 * for the schema and for the lookup, so that the two can't drift apart.
 */
#include "brains/tools/tool_families.h"

namespace vebo {

namespace {

/// "dark_mode_on" for MacAction::darkModeOn
QString word(MacAction action) {
    QString word;
    // Each capital becomes an underscore and its small letter, so a name has to begin with a small
    // letter or the word would begin with "_".
    for (const QChar character : enumName(action))
        word += character.isUpper() ? '_' + QString(character.toLower()) : QString(character);
    return word;
}

QJsonObject macActions() {
    QStringList words;
    // Runs over the whole enum: a new MacAction is offered without a change here.
    for (const MacAction action : enumValues<MacAction>)
        words.append(word(action));
    return oneOf(words);
}

MadeAction mac(const ToolArgs &args) {
    const auto asked = args.string("action");
    // Goes the way back by comparing the words of all values. A missing or unknown action matches
    // none.
    for (const MacAction action : enumValues<MacAction>)
        if (asked == word(action))
            return action;
    return std::nullopt;
}

MadeAction makeNote(const ToolArgs &args) {
    const auto text = args.string("text");
    // The title may be missing, the text may not.
    return text ? MadeAction(action::MakeNote{*text, args.string("title")}) : std::nullopt;
}

} // namespace

ToolFamily macTools() {
    return {
        {.name = "mac",
         .description = {"Impostazioni del computer: batteria, modalità scura, luminosità, Wi-Fi",
                         "Computer settings: battery, dark mode, brightness, Wi-Fi"},
         .parameters = {{"action", macActions(), true}},
         .action = mac},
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
                 // Without a name, holding() gives no action.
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
