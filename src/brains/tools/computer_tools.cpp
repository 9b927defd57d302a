/*
 * Makes deeds of calls that concern the computer's settings, the front window, shortcuts, the
 * speaking speed and notes. Settings come from a table that both fills the schema and answers the
 * call. Settings pages are told apart by a prefix: with "vebo_" they are the program's own,
 * without it the system's. Notes have two functions, one to save a new one and one that reads,
 * changes or removes by title. Missing or unknown values give no deed where the function needs
 * them.
 */
#include "brains/tools/tool_families.h"
#include "language/vocabulary/computer.h"

namespace vebo {

namespace {

// The one place that ties names to deeds: settingNames() offers them and computerSetting() looks
// them up, so a new row is both offered and understood.
const QList<std::pair<QString, Deed>> &computerSettings() {
    static const QList<std::pair<QString, Deed>> settings{
        {"battery", deed::Battery{}},
        {"dark_mode_on", deed::DarkMode{true}},
        {"dark_mode_off", deed::DarkMode{false}},
        {"brightness_up", deed::Brightness{true}},
        {"brightness_down", deed::Brightness{false}},
        {"wifi_on", deed::Wifi{true}},
        {"wifi_off", deed::Wifi{false}},
        {"bluetooth_on", deed::Bluetooth{true}},
        {"bluetooth_off", deed::Bluetooth{false}},
        {"do_not_disturb_on", deed::Focus{true}},
        {"do_not_disturb_off", deed::Focus{false}},
        {"screen_off", deed::SleepDisplay{}},
        {"lock_screen", deed::LockScreen{}},
    };
    return settings;
}

// Keeps the order of the table, which is the order of the values in the schema.
QJsonObject settingNames() {
    QStringList names;
    for (const auto &[name, deed] : computerSettings())
        names.append(name);
    return oneOf(names);
}

MadeDeed computerSetting(const ToolArgs &args) {
    const auto asked = args.string("action");
    // Only an exact name matches. A missing action equals none of them and ends in nothing.
    for (const auto &[name, deed] : computerSettings())
        if (asked == name)
            return deed;
    return std::nullopt;
}

// Without the "vebo_" that settingsPages() puts in front and openSettings() takes off again. The
// prefix keeps "vebo_general" apart from a system page called "general".
constexpr const char *ownPages[] = {"general", "voice", "ai", "agents", "memory", "privacy"};

QJsonObject settingsPages() {
    QStringList pages;
    // The size is passed along because the text behind data() need not end with a null character.
    for (const auto &[name, page] : V::settingsPanes)
        pages += QString::fromLatin1(page.data(), qsizetype(page.size()));
    for (const char *page : ownPages)
        pages += QString("vebo_") + page;
    // Several names in the vocabulary may lead to the same page, which the schema should list
    // once.
    pages.removeDuplicates();
    return oneOf(pages);
}

MadeDeed openSettings(const ToolArgs &args) {
    const QString page = args.string("page").value_or("general");
    // 5 is the length of "vebo_", so "vebo_voice" becomes "voice". Change both together. Other
    // pages are passed on as they are.
    return page.startsWith("vebo_") ? MadeDeed(deed::OwnSettings{page.sliced(5)})
                                    : deed::SettingsPane{page};
}

MadeDeed speakingSpeed(const ToolArgs &args) {
    const auto change = args.string("change");
    // The deed holds a direction: 1 for faster, -1 for slower and 0 for back to normal. Any other
    // word, or none, gives nothing.
    if (change == "faster" || change == "slower")
        return deed::SpeakingSpeed{change == "faster" ? 1 : -1};
    return change == "normal" ? MadeDeed(deed::SpeakingSpeed{0}) : std::nullopt;
}

// What "text" means depends on the action: the line to add, to remove or to replace, or the new
// name of the note. Without a title there is never a deed.
MadeDeed changeNote(const ToolArgs &args) {
    const auto title = args.string("title");
    const QString action = args.string("action").value_or("add");
    if (action == "read")
        return holding<deed::ReadNote>(title);
    const auto text = args.string("text");
    // text stays optional here: with it only that line goes, without it the whole note. This has
    // to come before the checks that require a text.
    if (title && action == "remove")
        return deed::RemoveEntry{.kind = EntryKind::note, .name = *title, .line = text};
    // The old line goes into line and the new one into change. When the replacement is missing,
    // the call falls through to the last return, which takes only add and rename and so gives
    // nothing.
    if (const auto next = args.string("replacement"); title && text && next && action == "replace")
        return deed::ChangeEntry{
            .kind = EntryKind::note, .name = *title, .change = *next, .line = text};
    // Both need a text; isName tells whether it is a new name or one more line.
    return title && text && (action == "add" || action == "rename")
               ? MadeDeed(deed::ChangeEntry{.kind = EntryKind::note,
                                            .name = *title,
                                            .change = *text,
                                            .isName = action == "rename"})
               : std::nullopt;
}

MadeDeed makeNote(const ToolArgs &args) {
    // Only the text is required. A missing title is handed on as missing, not as an empty one.
    const auto text = args.string("text");
    return text ? MadeDeed(deed::Note{*text, args.string("title")}) : std::nullopt;
}

} // namespace

// Parameters in short braces follow the order of ToolParameter: name, schema, whether it is
// required. {"title"} alone is thus an optional text. Tools with isOffered = false share the deeds
// of the offered ones, so that a call by another name still works; they need no description, as
// the lists of definitions leave them out.
ToolFamily computerTools() {
    return {
        {.name = "computer_settings",
         .description = {"Impostazioni del computer: batteria, modalità scura, luminosità, Wi-Fi, "
                         "Bluetooth, non disturbare, spegni o blocca lo schermo",
                         "Computer settings: battery, dark mode, brightness, Wi-Fi, Bluetooth, do "
                         "not disturb, screen off or locked"},
         .parameters = {{"action", settingNames(), true}},
         .deed = computerSetting},
        // Its former name, which models may still call
        {.name = "mac", .deed = computerSetting, .isOffered = false},
        {.name = "open_settings",
         .description = {"Apre una pagina delle impostazioni del computer, o di Vebo (vebo_…)",
                         "Opens a page of the computer's settings, or of Vebo's own (vebo_…)"},
         .parameters = {{"page", settingsPages(), true}},
         .deed = openSettings},
        {.name = "speaking_speed",
         .description = {"Quanto veloce parla Vebo", "How fast Vebo speaks"},
         .parameters = {{"change", oneOf({"faster", "slower", "normal"}), true}},
         .deed = speakingSpeed},
        {.name = "window",
         .description = {"Sistema la finestra in primo piano: metà sinistra/destra/alta/bassa, "
                         "massimizza, centra, riduci, schermo intero, altro schermo",
                         "Arranges the front window: left/right/top/bottom half, maximize, center, "
                         "minimize, full screen, next display"},
         .parameters = {{"action", oneOf<WindowAction>(), true}},
         .deed =
             [](const ToolArgs &args) {
                 // A word that names no WindowAction leaves the choice empty, and holding() passes
                 // that on as no deed.
                 return holding<deed::Window>(args.choice<WindowAction>("action"));
             }},
        forText<deed::RunShortcut>("run_shortcut",
                                   {"Esegue un comando rapido dell'utente per nome",
                                    "Runs one of the user's shortcuts by name"},
                                   "name"),
        {.name = "make_note",
         .description = {"Salva una nota (text, title facoltativo)",
                         "Saves a note (text, optional title)"},
         .parameters = {{.name = "text", .isRequired = true}, {"title"}},
         .deed = makeNote},
        {.name = "change_note",
         .description =
             {"Una nota o lista salvata da te: read la legge, add aggiunge una riga "
              "(text), remove la toglie (text; senza text toglie tutta la nota), replace "
              "mette replacement al posto della riga text, rename le cambia nome (text)",
              "A note or list that you saved: read tells what it says, add adds a line "
              "(text), remove takes it off (text; without text removes the whole note), "
              "replace puts replacement in place of the line text, rename gives it another name "
              "(text)"},
         .parameters = {{"action", oneOf({"read", "add", "remove", "replace", "rename"}), true},
                        {.name = "title", .isRequired = true},
                        {"text"},
                        {.name = "replacement", .description = {"la riga nuova", "the new line"}}},
         .deed = changeNote},
        // As most models call it
        {.name = "read_note",
         .parameters = {{.name = "title", .isRequired = true}},
         .deed = [](const ToolArgs &args) { return holding<deed::ReadNote>(args.onlyText()); },
         .isOffered = false},
    };
}

} // namespace vebo
