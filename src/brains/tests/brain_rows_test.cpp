/*
 * Checks the list of brains that the user sees: which rows appear, in what order and with which
 * words in English and Italian. The first tests flatten each row into one string and compare whole
 * lists. The last one lets BrainRows::show write into an AppModel and reads back the rows, the
 * token line and the badge.
 */
#include "brains/online/brain_rows.h"

#include <gtest/gtest.h>

#include "brains/online/token_ledger.h"
#include "model/app_model.h"
#include "model/providers/provider_catalog.h"
#include "model/state/brains_state.h"
#include "testing/manual_clock.h"

using namespace vebo;
using State = BrainStatus::State;

namespace {

// The mark for ready is added only when the flag is set, so comparing the text also compares the
// flag.
QString line(const BrainRow &row) {
    return row.id + " | " + row.name + " | " + row.detail + (row.ready ? " | ready" : "");
}

QStringList lines(const BrainStatuses &statuses, const LocalBrainStatus &local, Language language) {
    QStringList lines;
    for (const BrainRow &row : BrainRows::rows(statuses, local, "No model", language))
        lines.append(line(row));
    return lines;
}

} // namespace

TEST(BrainRows, ListsAllProvidersUntilTheirHealthIsKnown) {
    const QStringList rows = lines({}, {}, Language::english);
    // Claude, Codex and the local model always come first, followed by one row for each provider
    // of the catalog.
    EXPECT_EQ(rows.size(), 3 + ProviderCatalog::all().size());
    EXPECT_EQ(
        rows.first(5),
        QStringList({"claude | Claude | Checking…", "codex | Codex | Checking…",
                     "local | Local Qwen | No model", "gemini | Google Gemini · free | Not set up",
                     "ovh | OVHcloud AI Endpoints · free | Not set up"}));
}

TEST(BrainRows, LeavesOutWhatIsNotSetUp) {
    // Of this reason only "no access" is quoted: the leading dot and what follows the second one
    // are left out.
    BrainStatuses statuses{.claude = {State::blocked, "· no access · see the site"},
                           .codex = {State::ready}};
    // All providers start as missing and two are then overwritten. Only the missing ones lose
    // their row; an invalid key keeps it, without being ready.
    for (const ProviderEntry &entry : ProviderCatalog::all())
        statuses.free[entry.id] = {State::missing};
    statuses.free["groq"] = {State::ready};
    statuses.free["gemini"] = {State::invalidKey};
    EXPECT_EQ(
        lines(statuses, {LocalBrainStatus::State::ready, "qwen"}, Language::italian),
        QStringList({"claude | Claude | Bloccato: «no access». Riattiva l'accesso con "
                     "abbonamento per Claude Code (claude.ai → Impostazioni), accedi di nuovo "
                     "con «claude» nel Terminale, o usa una chiave API.",
                     "codex | Codex | Pronto | ready",
                     "local | Qwen locale | Solo cose semplici | ready",
                     "gemini | Google Gemini · gratis | Chiave non valida",
                     "groq | Groq · gratis | Pronto | ready"}));
    // A long reason is cut to 120 characters inside the quotation marks.
    statuses.claude.reason = QString(200, 'x');
    EXPECT_TRUE(lines(statuses, {}, Language::english)[0].contains("“" + QString(120, 'x') + "”"));
}

TEST(BrainRows, AreShownWithWhatTheyHaveUsed) {
    ManualClock clock;
    AppModel model(clock);
    // The text for the local brain is set in the model beforehand, and show() takes it from there
    // for the third row.
    model.brains().setBrainStatus("No model");
    const QDate today(2026, 3, 5);
    TokenLedger ledger;
    // Both numbers count as used tokens: 1000 + 234 gives the 1,234 of the line below.
    ledger.record({BrainTarget::Kind::free, "groq", "m"}, TokenUsage{1000, 234}, 0, 0, today);
    BrainStatuses statuses{.codex = {State::ready}, .free = {{"groq", {State::ready}}}};
    BrainRows::show(model, statuses, ledger, today, Language::english);
    EXPECT_EQ(model.brains().brainRows()[2].detail, "No model");
    EXPECT_EQ(model.brains().tokenLine(),
              "Today 1,234 tokens: 1,234 free (100%), 0 on paid models.");
    EXPECT_EQ(model.brains().brainBadge(), "Codex · 1 free");
    EXPECT_TRUE(model.brains().hasUpperBrain());
    // Showing empty statuses has to replace what was shown before, so the badge falls back to
    // local only and no upper brain is left.
    BrainRows::show(model, {}, {}, today, Language::italian);
    EXPECT_EQ(model.brains().brainBadge(), "Solo locale · configura");
    EXPECT_FALSE(model.brains().hasUpperBrain());
}
