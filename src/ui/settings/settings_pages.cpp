/*
 * Builds the home page of the settings, the pages for permissions and memory, and a few pieces
 * declared for other pages too. The functions read the model and the settings afresh on each call
 * and return descriptions of rows, keeping no state between calls. Changes travel the other way: a
 * row carries a tap made by `wish`, which looks up the actions when it is tapped, not when the row
 * is built. What a tap changes is therefore seen once the page is built again.
 */
#include "ui/settings/settings_pages.h"

#include "base/case_table.h"
#include "model/notch_actions.h"
#include "model/settings.h"
#include "model/settings_actions.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"

namespace vebo {

using namespace Rows;

// The stored name counts only if one of the listed voices bears it. Any other name, such as the
// "system" that the voice page stores, falls through to the system voice's label, and without such
// a label to the plain word "System".
static QString voiceLabel(const AppModel &model) {
    const QList<VoiceInfo> &voices = model.voice().voices(); // of the user's language
    const auto chosen = std::ranges::find(voices, Settings::shared().voiceName(), &VoiceInfo::name);
    return chosen != voices.end()
               ? chosen->displayName
               : model.voice().systemVoiceLabel().value_or(localized("Sistema", "System"));
}

// Permissions that aren't needed don't count: with every needed one granted and an optional one
// missing, this is still true. Without actions nothing can be asked, so the answer is false and
// the home page says "Incomplete".
static bool hasAllPermissions(const NotchActions *actions) {
    return actions && std::ranges::all_of(enumValues<PermissionKind>, [&](PermissionKind kind) {
               return !isNeeded(kind) || actions->isGranted(kind);
           });
}

// `permissions` looks up a title for every value of the enum, so a new kind needs an entry here as
// well.
static constexpr CaseTable<PermissionKind, Text> permissionTitles({
    {PermissionKind::microphone, {"Microfono", "Microphone"}},
    {PermissionKind::speech, {"Riconoscimento vocale", "Speech Recognition"}},
    {PermissionKind::accessibility, {"Accessibilità", "Accessibility"}},
    {PermissionKind::calendars, {"Calendario", "Calendar"}},
    {PermissionKind::reminders, {"Promemoria", "Reminders"}},
    {PermissionKind::screen, {"Registrazione schermo", "Screen Recording"}},
});

/// Nobody grants a microphone or a speech model: it is there or it isn't.
static QString remedy(PermissionKind kind) {
    const bool isThing = kind == PermissionKind::microphone || kind == PermissionKind::speech;
    return isThing ? localized("Cosa manca?", "What's missing?") : localized("Consenti", "Grant");
}

PageRows settingsHomePage(const PageState &page) {
    AppModel &model = page.model;
    // With no facts the row shows a dash instead of 0; with three it shows "3".
    const QString facts =
        model.everyday().facts().isEmpty() ? "—" : QString::number(model.everyday().facts().size());
    return {
        .body = {navigation(model, NotchPage::voice, "waveform", Colors::pink, voiceLabel(model)),
                 navigation(model, NotchPage::ai, "sparkles", Colors::purple,
                            model.brains().brainBadge()),
                 navigation(model, NotchPage::agents, "terminal.fill", Colors::orange,
                            model.jobs().hooksConnected() ? localized("collegati", "connected")
                                                          : QString()),
                 navigation(model, NotchPage::memory, "brain.head.profile", Colors::teal, facts),
                 navigation(model, NotchPage::general, "gearshape.fill", Colors::gray),
                 navigation(model, NotchPage::permissions, "lock.shield.fill", Colors::green,
                            hasAllPermissions(model.actions())
                                ? "OK"
                                : localized("Da completare", "Incomplete")),
                 navigation(model, NotchPage::privacy, "eye.slash.fill", Colors::indigo),
                 chips("settings.actions", {}, {quitChip(model, "settings.quit")})},
        .spacing = 4};
}

Rows::Chip quitChip(AppModel &model, const QString &name) {
    return {.name = name,
            .symbol = "power",
            .text = localized("Esci da Vebo", "Quit Vebo"),
            .tap = wish(model, &SettingsActions::quit),
            .tint = Colors::red};
}

// Makes one line per kind, in the order of the enum. The state is asked anew for each build, so a
// permission granted meanwhile turns green and loses its button the next time the rows are built.
Row permissions(AppModel &model) {
    QList<Row> rows;
    for (const PermissionKind kind : enumValues<PermissionKind>) {
        const QString title = localized(permissionTitles[kind]);
        // Without actions each kind counts as missing, the same reading as in `hasAllPermissions`.
        const bool isGranted = model.actions() && model.actions()->isGranted(kind);
        // Orange is kept for a missing permission that is needed; a missing optional one gets a
        // faint dot, so that it doesn't look like a problem.
        const QColor missing = isNeeded(kind) ? Colors::orange : Colors::white(0.25);
        const QString state =
            isGranted ? localized("concesso", "granted") : localized("manca", "missing");
        // The dot tells the state by colour alone, so a screen reader gets it in words:
        // "Microphone, granted".
        Line permission{
            .name = "permission." + enumName(kind),
            .sign = {Sign::Kind::dot, isGranted ? Colors::green : missing},
            .title = {.text = title, .size = 12.5, .opacity = 1, .spoken = title + ", " + state}};
        if (!isNeeded(kind))
            permission.mark = {localized("facoltativo", "optional"), 10, 0.35};
        if (!isGranted)
            permission.chips = {{.name = "grant",
                                 .text = remedy(kind),
                                 .tap = wish(model, &NotchActions::grant, kind)}};
        rows += line(permission);
    }
    return group("permissions", {}, rows);
}

PageRows permissionsPage(const PageState &page) {
    return {
        .body = {section("permissions.section", {"Permessi di sistema", "System permissions"},
                         {group("permissions.rows", {.around = 4}, {permissions(page.model)})})}};
}

PageRows memoryPage(const PageState &page) {
    // Returning here also leaves out the button that forgets everything, which would have nothing
    // to forget.
    if (page.model.everyday().facts().isEmpty())
        return {.body = {text(
                    "memory.empty",
                    {localized("Non ricordo ancora niente. Di' «Ehi Vebo, ricordati che…».",
                               "I don't remember anything yet. Say “Hey Vebo, remember that…”."),
                     12.5, 0.5})}};
    QList<Row> facts;
    // Both the row's name and the tap go by the fact's id, so two facts with the same text stay
    // apart. The tap holds a copy of the id and doesn't depend on `fact` after the loop.
    for (const Fact &fact : page.model.everyday().facts())
        facts += removable("memory.fact." + fact.id.toString(QUuid::WithoutBraces), fact.text,
                           localized("Dimentica: %1", "Forget: %1").arg(fact.text),
                           wish(page.model, &SettingsActions::forgetFact, fact.id));
    const Chip forgetAll{.name = "memory.forgetAll",
                         .symbol = "trash",
                         .text = localized("Dimentica tutto", "Forget everything"),
                         .tap = wish(page.model, &SettingsActions::forgetAllFacts),
                         .tint = Colors::red};
    // At the bottom the button stays in view however far the list of facts is scrolled.
    return {.body = facts, .bottom = {chips("memory.actions", {}, {forgetAll})}, .spacing = 4};
}

Row languageChoice() {
    // The languages are named in themselves and not localized, so that users can find their own
    // while the other one is set.
    return choice("localeID", {{"it-IT", "Italiano"}, {"en-US", "English"}});
}

} // namespace vebo
