/*
 * Builds the rows of the general settings page: a newer build if there is one, the mascot, the
 * general switches with a block of facts, and two closing chips. Most switches are bound by name
 * to a property of the shared Settings, so they need no code of their own here. The facts come
 * from the AppModel, from Settings and from the calendar's actions, and each has a substitute for
 * when there is nothing to show. What the desktop allows changes the wording of some rows.
 */
#include <QCoreApplication>

#include "model/calendar_actions.h"
#include "model/settings.h"
#include "model/settings_actions.h"
#include "model/state/setup_state.h"
#include "model/state/voice_state.h"
#include "platform/desktop_limits.h"
#include "ui/settings/settings_pages.h"

namespace vebo {

using namespace Rows;

namespace {

// Reads the update's version without testing that there is an update, so the caller has to do that
// first, as generalSettingsPage does.
Row update(AppModel &model) {
    const QString title =
        localized("Vebo %1 disponibile", "Vebo %1 available").arg(model.setup().update()->version);
    // The chip's name is also the key under which its row stores the action, so it must differ
    // from the names of other chips in the same row.
    const Chip download{"general.download", "arrow.down.circle.fill",
                        localized("Scarica", "Download"),
                        wish(model, &SettingsActions::downloadUpdate), Chip::Look::filled};
    return group("general.newBuild", {.around = 4},
                 {line({.name = "general.version",
                        .title = {title, 12.5, 0.92, QFont::Medium},
                        .chips = {download}})});
}

QList<Row> mascot() {
    return {
        mascots(),
        toggle("petScenes", {"Scenette fuori dal notch", "Little scenes outside the notch"},
               localized("Esce quando un agente lavora, finisce, sbaglia o ti aspetta",
                         "Comes out when an agent works, finishes, fails or waits for you")),
        toggle(
            "notchRing", {"Luce attorno al notch", "Ring light round the notch"},
            localized("Una scia di luce quando qualcosa ti aspetta mentre sei lontano dal computer",
                      "A streak of light when something waits for you while you're away from the "
                      "computer"))};
}

/// The subtitle of a key's switch, or that this desktop keeps the key from Vebo.
QString ofKey(const Text &subtitle) {
    // Just the subtitle depends on the desktop: the switch stays in the page and still writes its
    // setting.
    return DesktopLimits::allows(DesktopLimits::Ability::watchKeys)
               ? localized(subtitle)
               : localized("Su Wayland questi tasti di solito non mi arrivano",
                           "On Wayland these keys mostly don't reach me");
}

// The value is kept to one line, so a long city or calendar name doesn't make the row taller.
Row information(const QString &name, const Text &title, const QString &value) {
    return line({.name = name,
                 .title = {localized(title), 12.5, 0.92, QFont::Medium},
                 .value = {value, 12, 0.6, QFont::DemiBold, 1, "rounded"}});
}

// The calendar's actions can be absent from the model. A dash then stands in for the place, as it
// does for a missing shortcut.
QString calendarPlace(const AppModel &model) {
    const auto *calendar = model.actions<CalendarActions>();
    return calendar ? calendar->calendarPlace() : "—";
}

QList<Row> aboutVebo(const AppModel &model) {
    const QString key = model.voice().hotKeyLabel();
    const QString city = Settings::shared().weatherCity();
    QList<Row> rows{
        information("general.shortcut", {"Scorciatoia", "Shortcut"}, key.isEmpty() ? "—" : key),
        information("general.city", {"Città del meteo", "Weather city"},
                    city.isEmpty() ? localized("di' «la mia città è…»", "say “my city is…”")
                                   : city),
        information("general.calendar", {"Calendario", "Calendar"}, calendarPlace(model))};
    // Position 1 puts the advice right under the shortcut, which shows a dash in this case, and
    // above the city. The full path of the running program goes into the command, so the shortcut
    // works even if the program isn't on the desktop's search path.
    if (key.isEmpty()) // the desktop keeps its keys to itself, but may start a program with one
        rows.insert(1, text("general.wayToAKey",
                            {localized("Per parlarmi con un tasto, nelle impostazioni del desktop "
                                       "dai a una scorciatoia il comando «%1 --talk».",
                                       "For a talk key, open the desktop's settings and give a "
                                       "shortcut the command “%1 --talk”.")
                                 .arg(QCoreApplication::applicationFilePath()),
                             11, 0.6}));
    return rows;
}

// The first argument of each toggle is the name of a Settings property, which is both read and
// written through it. The two switches that rely on watching keys pass their subtitle through
// ofKey, and the others show theirs on any desktop.
QList<Row> switches(const AppModel &model) {
    return {
        toggle("earcons", {"Suoni", "Sounds"}),
        toggle("launchAtLogin", {"Avvia al login", "Launch at login"}),
        toggle("dictationHotKey",
               {"Dettatura con Alt+Maiusc+Spazio", "Dictation with Alt+Shift+Space"},
               ofKey({"Parla e il testo appare dove c'è il cursore",
                      "Speak and the text appears at the cursor"})),
        toggle("holdToTalk",
               {"Tieni premuti Ctrl+Alt per chiedere dello schermo",
                "Hold Ctrl+Alt to ask about the screen"},
               ofKey({"Vebo guarda, risponde e indica dov'è; trascina per cerchiare qualcosa",
                      "Vebo looks, answers and points; drag to circle something"})),
        toggle(
            "morningBriefing", {"Briefing del mattino", "Morning briefing"},
            localized("Al primo sblocco dopo le 5: agenda, meteo, promemoria, lavori degli agenti",
                      "On the first unlock after 5 am: agenda, weather, reminders, agents' work")),
        toggle("codexDrawing",
               {"Disegni professionali con Codex", "Professional drawings with Codex"},
               localized("«Disegna un gatto»: a Codex va solo la richiesta, mai lo schermo",
                         "“Draw a cat”: only the request goes to Codex, never the screen")),
        group("general.information", {14, 4}, aboutVebo(model)),
    };
}

} // namespace

PageRows generalSettingsPage(const PageState &page) {
    AppModel &model = page.model;
    QList<Row> rows;
    // This test is what makes the call to update valid. Without an update the section is left out
    // whole, so no empty title remains at the top of the page.
    if (model.setup().update())
        rows += section("general.update", {"Aggiornamento", "Update"}, {update(model)});
    rows += section("general.mascot", {"Mascotte", "Mascot"}, mascot());
    rows += section("general.switches", {"Generale", "General"}, switches(model));
    // The empty list is the left side, so both chips stand on the right.
    rows += chips(
        "general.actions", {},
        {{"general.setUpAgain", "sparkles", localized("Rifai la configurazione", "Run setup again"),
          wish(model, &SettingsActions::restartOnboarding)},
         quitChip(model, "general.quit")});
    return {.body = rows};
}

} // namespace vebo
