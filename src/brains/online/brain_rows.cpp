/*
 * Turns statuses into what is read: rows, program states and a badge for the user, and plain lines
 * for developers. show() gathers the user's part and writes it into the model, from which it also
 * reads the local model's state and text. The other public functions only compute from their
 * arguments and the catalogues, so they can be called without a model.
 */
#include "brains/online/brain_rows.h"

#include "base/case_table.h"
#include "base/characters.h"
#include "base/enum_names.h"
#include "base/stable_sort.h"
#include "brains/online/token_ledger.h"
#include "model/app_model.h"
#include "model/notch/home_suggestions.h"
#include "model/providers/cli_brains.h"
#include "model/providers/provider_catalog.h"
#include "model/state/brains_state.h"

namespace vebo::BrainRows {

namespace {

using State = BrainStatus::State;

QString blocked(const QString &reason, Language language) {
    // Programs add details after a dot in the middle.
    const QString first = reason.split(u'·', Qt::SkipEmptyParts).value(0, reason).trimmed();
    const QString text =
        Text{"Bloccato: «%1». Riattiva l'accesso con abbonamento per Claude Code (claude.ai → "
             "Impostazioni), accedi di nuovo con «claude» nel Terminale, o usa una chiave API.",
             "Blocked: “%1”. Re-enable subscription access for Claude Code (claude.ai → "
             "Settings), sign in again with “claude” in Terminal, or use an API key."}
            .in(language);
    // The cut to 120 characters keeps a long program message from filling the row.
    return text.arg(firstCharacters(first, 120));
}

QString detail(const BrainStatus &status, Language language) {
    // The entry for `blocked` is empty because its text needs the reason, which a constant table
    // can't hold; the state is caught below before the table is read.
    static constexpr CaseTable<State, Text> details({
        {State::checking, {"Controllo…", "Checking…"}},
        {State::ready, {"Pronto", "Ready"}},
        {State::notInstalled, {"Non installato", "Not installed"}},
        {State::signedOut, {"Accedi dal Terminale", "Sign in from Terminal"}},
        {State::invalidKey, {"Chiave non valida", "Invalid key"}},
        {State::missing, {"Da configurare", "Not set up"}},
        {State::blocked, {}},
    });
    return status.state == State::blocked ? blocked(status.reason, language)
                                          : details[status.state].in(language);
}

// The reason is given raw and in full here, unlike in the user's text.
QString name(const BrainStatus &status) {
    const QString name = enumName(status.state);
    return status.state == State::blocked ? QString("%1(\"%2\")").arg(name, status.reason) : name;
}

} // namespace

void show(AppModel &model, const BrainStatuses &statuses, const TokenLedger &ledger, QDate today,
          Language language) {
    // The local model's state and text come from the model itself, so a change there needs another
    // call to show up in the rows.
    model.brains().setBrainRows(
        rows(statuses, model.brains().brainState(), model.brains().brainStatus(), language));
    model.brains().setCLIStatus(cliStatus(statuses, language));
    model.brains().setTokenLine(ledger.spoken(language, today));
    // Iterating the map goes over its values, so this counts ready free providers, not models.
    const auto freeReady = std::ranges::count_if(statuses.free, &BrainStatus::isReady);
    const HomeSuggestions::Badge badge = HomeSuggestions::badge(
        statuses.claude.isReady(), statuses.codex.isReady(), int(freeReady), language);
    model.brains().setBrainBadge(badge.text);
    // This follows the badge's own verdict, so the two can't disagree.
    model.brains().setHasUpperBrain(badge.ok);
}

QList<BrainRow> rows(const BrainStatuses &statuses, const LocalBrainStatus &local,
                     const QString &localText, Language language) {
    const bool isLocalReady = local.state == LocalBrainStatus::State::ready;
    const QString easyThings = Text{"Solo cose semplici", "Easy things only"}.in(language);
    // These three rows are present whatever their state, while free providers can be left out
    // below.
    QList<BrainRow> rows{
        {"claude", "Claude", detail(statuses.claude, language), statuses.claude.isReady()},
        {"codex", "Codex", detail(statuses.codex, language), statuses.codex.isReady()},
        {"local", Text{"Qwen locale", "Local Qwen"}.in(language),
         isLocalReady ? easyThings : localText, isLocalReady},
    };
    QList<ProviderEntry> providers = ProviderCatalog::all();
    // Sorts a copy, so the catalogue keeps its order; providers with an equal `order` stay as they
    // were.
    stableSort(providers, &ProviderEntry::order);
    for (const ProviderEntry &entry : providers) {
        const auto known = statuses.free.find(entry.id);
        const bool isKnown = known != statuses.free.end();
        // A provider known to lack its key takes up no row. One with an invalid key keeps its row,
        // so that the user sees what is wrong.
        if (isKnown && known->state == State::missing)
            continue;
        const BrainStatus status = isKnown ? *known : BrainStatus{State::missing};
        rows.append({entry.id, entry.name + Text{" · gratis", " · free"}.in(language),
                     detail(status, language), status.isReady()});
    }
    return rows;
}

QMap<QString, CLIStatus> cliStatus(const BrainStatuses &statuses, Language language) {
    QMap<QString, CLIStatus> texts;
    for (const CLIBrainSpec &spec : CLIBrains::offered()) {
        // A program that hasn't been looked for yet counts as not installed. So does every state
        // other than ready and signed out, as the last branch takes them all.
        const State state = statuses.cli.value(spec.id, {State::notInstalled}).state;
        // Only a ready program gets its quota shown and the flag set to true.
        if (state == State::ready)
            texts[spec.id] = {Text{"Pronto · ", "Ready · "}.in(language) + spec.quota.in(language),
                              true};
        else if (state == State::signedOut)
            texts[spec.id] = {Text{"Accedi di nuovo", "Sign in again"}.in(language)};
        else
            texts[spec.id] = {Text{"Non installato", "Not installed"}.in(language)};
    }
    return texts;
}

// Claude and Codex come first, then the providers in the catalogue's own order, not in that of the
// rows.
QStringList healthLines(const BrainStatuses &statuses) {
    QStringList lines{"claude: " + name(statuses.claude), "codex: " + name(statuses.codex)};
    // A provider without a status is written as missing, so each catalogue entry has its line.
    for (const ProviderEntry &entry : ProviderCatalog::all())
        lines.append(entry.id + ": " + name(statuses.free.value(entry.id, {State::missing})));
    // The empty last item makes the text end in a line break once the lines are joined by one.
    lines.append(QString());
    return lines;
}

} // namespace vebo::BrainRows
