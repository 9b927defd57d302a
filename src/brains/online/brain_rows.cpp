#include "brains/online/brain_rows.h"

#include "base/characters.h"
#include "base/enum_names.h"
#include "brains/online/token_ledger.h"
#include "model/app_model.h"
#include "model/cli_brains.h"
#include "model/home_suggestions.h"
#include "model/provider_catalog.h"

namespace vebo::BrainRows {

namespace {

using State = BrainStatus::State;

QString blocked(const QString &reason, bool italian) {
    // Programs add details after a dot in the middle.
    const QString first = reason.split(u'·', Qt::SkipEmptyParts).value(0, reason).trimmed();
    const QString text =
        italian ? "Bloccato: «%1». Riattiva l'accesso con abbonamento per Claude Code (claude.ai → "
                  "Impostazioni), accedi di nuovo con «claude» nel Terminale, o usa una chiave API."
                : "Blocked: “%1”. Re-enable subscription access for Claude Code (claude.ai → "
                  "Settings), sign in again with “claude” in Terminal, or use an API key.";
    return text.arg(firstCharacters(first, 120));
}

QString detail(const BrainStatus &status, bool italian) {
    switch (status.state) {
    case State::checking:
        return italian ? "Controllo…" : "Checking…";
    case State::ready:
        return italian ? "Pronto" : "Ready";
    case State::notInstalled:
        return italian ? "Non installato" : "Not installed";
    case State::signedOut:
        return italian ? "Accedi dal Terminale" : "Sign in from Terminal";
    case State::invalidKey:
        return italian ? "Chiave non valida" : "Invalid key";
    case State::missing:
        return italian ? "Da configurare" : "Not set up";
    case State::blocked:
        return blocked(status.reason, italian);
    }
}

QString name(const BrainStatus &status) {
    const QString name = enumName(status.state);
    return status.state == State::blocked ? QString("%1(\"%2\")").arg(name, status.reason) : name;
}

} // namespace

void show(AppModel &model, const BrainStatuses &statuses, const TokenLedger &ledger, QDate today,
          bool italian) {
    model.setBrainRows(rows(statuses, model.brainState(), model.brainStatus(), italian));
    model.setCLIStatus(cliStatus(statuses, italian));
    model.setTokenLine(ledger.spoken(italian, today));
    const auto freeReady = std::ranges::count_if(statuses.free, &BrainStatus::isReady);
    const HomeSuggestions::Badge badge = HomeSuggestions::badge(
        statuses.claude.isReady(), statuses.codex.isReady(), int(freeReady), italian);
    model.setBrainBadge(badge.text);
    model.setHasUpperBrain(badge.ok);
}

QList<BrainRow> rows(const BrainStatuses &statuses, const LocalBrainStatus &local,
                     const QString &localText, bool italian) {
    const bool isLocalReady = local.state == LocalBrainStatus::State::ready;
    const QString easyThings = italian ? "Solo cose semplici" : "Easy things only";
    QList<BrainRow> rows{
        {"claude", "Claude", detail(statuses.claude, italian), statuses.claude.isReady()},
        {"codex", "Codex", detail(statuses.codex, italian), statuses.codex.isReady()},
        {"local", italian ? "Qwen locale" : "Local Qwen", isLocalReady ? easyThings : localText,
         isLocalReady},
    };
    QList<const ProviderEntry *> providers;
    for (const ProviderEntry &entry : ProviderCatalog::all())
        providers.append(&entry);
    std::ranges::sort(providers, {}, [](const ProviderEntry *entry) {
        return std::pair(entry->order, entry); // equal ones as the catalogue has them
    });
    for (const ProviderEntry *entry : providers) {
        const auto known = statuses.free.find(entry->id);
        const bool isKnown = known != statuses.free.end();
        if (isKnown && known->state == State::missing)
            continue;
        const BrainStatus status = isKnown ? *known : BrainStatus{State::missing};
        rows.append({entry->id, entry->name + (italian ? " · gratis" : " · free"),
                     detail(status, italian), status.isReady()});
    }
    return rows;
}

QMap<QString, CLIStatus> cliStatus(const BrainStatuses &statuses, bool italian) {
    QMap<QString, CLIStatus> texts;
    for (const CLIBrainSpec &spec : CLIBrains::offered()) {
        const State state = statuses.cli.value(spec.id, {State::notInstalled}).state;
        if (state == State::ready)
            texts[spec.id] = {italian ? "Pronto · " + spec.quotaIT : "Ready · " + spec.quotaEN,
                              true};
        else if (state == State::signedOut)
            texts[spec.id] = {italian ? "Accedi di nuovo" : "Sign in again"};
        else
            texts[spec.id] = {italian ? "Non installato" : "Not installed"};
    }
    return texts;
}

QStringList healthLines(const BrainStatuses &statuses) {
    QStringList lines{"claude: " + name(statuses.claude), "codex: " + name(statuses.codex)};
    for (const ProviderEntry &entry : ProviderCatalog::all())
        lines.append(entry.id + ": " + name(statuses.free.value(entry.id, {State::missing})));
    lines.append(QString());
    return lines;
}

} // namespace vebo::BrainRows
