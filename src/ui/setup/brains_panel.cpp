/*
 * Builds the panel of brains: the mode, a line for each brain, the command-line programs on offer,
 * the guided set-up and a fold for each provider. Rows are appended in the order in which they
 * appear on the page. State comes from the model's brains and set-up areas, while the buttons send
 * wishes to SetupActions, so their effect shows when the panel is built again. `isConnected`
 * decides both how a provider's fold looks and whether its key can be removed.
 */
#include "model/providers/cli_brains.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "model/setup_actions.h"
#include "model/state/brains_state.h"
#include "model/state/setup_state.h"
#include "ui/settings/settings_pages.h"

namespace vebo {

using namespace Rows;

namespace {

// Serves the model's own brains and the command-line programs alike, so both kinds look the same.
// The detail is cut off after three lines, which keeps a long message from pushing the rest away.
Line brain(const BrainRow &row) {
    return {.name = "brain." + row.id,
            .sign = readiness(row.ready),
            .title = {row.name, 12.5, 0.92, QFont::DemiBold},
            .detail = {row.detail, 11, 0.55, QFont::Normal, 3}};
}

Row subheading(const QString &name, const Text &title) {
    return text(name, {localized(title), 11, 0.5, QFont::DemiBold});
}

Row commandLineBrain(AppModel &model, const CLIBrainSpec &program) {
    // Until the map holds a status for this program, the line says "Checking…" instead of staying
    // blank.
    const CLIStatus status =
        model.brains().cliStatus().value(program.id, {localized("Controllo…", "Checking…")});
    // The program is dressed up as a BrainRow only to reuse `brain`; this row doesn't enter the
    // model's list.
    Line row = brain({program.id, program.name, status.text, status.ready});
    if (!status.ready)
        row.chips += {"brain.install", "arrow.down.circle",
                      localized("Installa e accedi", "Install and sign in"),
                      wish(model, &SetupActions::installCLI, program.id), Chip::Look::filled};
    return line(row);
}

// Shows one of two things: the button that starts the set-up, or, while it runs, its current step
// with ways to skip or stop. The start button is gone during the run, so the set-up can't be
// started a second time from here.
Row guidedSetup(AppModel &model) {
    if (!model.setup().providerSetupActive())
        return chips("brains.start",
                     {{"brains.setUpAll", "wand.and.stars",
                       localized("Configura tutto per me", "Set them all up for me"),
                       wish(model, &SetupActions::startProviderSetup), Chip::Look::filled}});
    return line({.name = "brains.progress",
                 .sign = {Sign::Kind::spinner},
                 .title = {model.setup().providerSetupLine(), 11.5, 0.8, QFont::Normal, 2},
                 .chips = {{"brains.skip", "forward.fill", localized("Salta", "Skip"),
                            wish(model, &SetupActions::skipProviderSetup)},
                           {.name = "brains.stop",
                            .symbol = "stop.fill",
                            .text = "Stop",
                            .tap = wish(model, &SetupActions::stopProviderSetup),
                            .tint = Colors::red}}});
}

// Connected means present, not working: a provider whose brain row has `ready` false still counts,
// and so its key can still be removed. A keyless provider counts without any row, since there is
// nothing to set up.
bool isConnected(const AppModel &model, const ProviderEntry &entry) {
    return entry.setup == SetupEase::keyless ||
           std::ranges::find(model.brains().brainRows(), entry.id, &BrainRow::id) !=
               model.brains().brainRows().end();
}

QList<Row> providerDetails(AppModel &model, const ProviderEntry &entry) {
    QList<Row> rows{text("provider.steps", {localized(entry.steps), 11.5, 0.75}),
                    text("provider.notice", {localized(entry.notice), 10.5, 0.45})};
    QList<Chip> actions{
        {"provider.open", "safari", localized("Apri ", "Open ") + entry.name,
         wish(model, &SetupActions::openProviderSignup, entry.id)},
        {"provider.paste", "doc.on.clipboard", localized("Incolla chiave", "Paste key"),
         wish(model, &SetupActions::pasteProviderKey, entry.id), Chip::Look::filled}};
    if (isConnected(model, entry))
        actions += {.name = "provider.remove",
                    .symbol = "trash",
                    .text = localized("Rimuovi", "Remove"),
                    .tap = wish(model, &SetupActions::removeProviderKey, entry.id),
                    .tint = Colors::red};
    // Without a key there is nothing to paste or remove, so a keyless provider shows its steps and
    // notice but no buttons.
    if (entry.setup != SetupEase::keyless)
        rows += chips("provider.actions", actions);
    // Asking for the entry first keeps a provider without a note from getting an empty row.
    if (model.brains().providerNotes().contains(entry.id))
        rows += text("provider.note", {model.brains().providerNotes()[entry.id], 11});
    return rows;
}

Row provider(const PageState &page, const ProviderEntry &entry) {
    const bool connected = isConnected(page.model, entry);
    // The details are handed over as a function, so that they need to be built only for a provider
    // that is unfolded. It captures by reference and may run only while `page` and `entry` are
    // alive, which means during this call and not from a stored copy.
    return fold(page,
                {.name = "provider." + entry.id,
                 .symbol = connected ? "checkmark.circle.fill" : "plus.circle",
                 .color = connected ? Colors::green : Colors::white(0.6),
                 .title = entry.name,
                 .aside = localized(entry.limits)},
                [&] { return providerDetails(page.model, entry); });
}

} // namespace

QList<Row> brainsPanel(const PageState &page) {
    AppModel &model = page.model;
    // Any mode other than `pro` gets the text about free models first.
    const QString mode =
        Settings::shared().brainMode() == BrainMode::pro
            ? localized("Sempre il modello migliore, senza badare ai token.",
                        "Always the best model, whatever the tokens.")
            : localized("Prima i modelli gratis; Claude e Codex per le cose difficili.",
                        "Free models first; Claude and Codex for the hard parts.");
    QList<Row> rows{
        choice("brainMode", {{"saver", localized("Risparmio", "Saver")}, {"pro", "Pro"}}),
        text("brains.mode", {mode, 11, 0.55})};
    for (const BrainRow &row : model.brains().brainRows())
        rows += line(brain(row));

    const QList<CLIBrainSpec> programs = CLIBrains::offered();
    // The subheading depends on there being programs; otherwise it would stand over nothing.
    if (!programs.isEmpty())
        rows +=
            subheading("brains.programs", {"Gratis con il tuo account", "Free with your account"});
    for (const CLIBrainSpec &program : programs)
        rows += commandLineBrain(model, program);

    // Collected apart from the other rows, because they go into a group of their own with a
    // tighter spacing of 4.
    QList<Row> providers;
    for (const ProviderEntry &entry : ProviderCatalog::setupOrder())
        providers += provider(page, entry);
    return rows << subheading("brains.free", {"Modelli gratuiti", "Free models"})
                << guidedSetup(model) << group("brains.providers", {.between = 4}, providers);
}

} // namespace vebo
