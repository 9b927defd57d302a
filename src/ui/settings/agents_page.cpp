/*
 * Describes the settings page for coding agents as data: sections of named rows with their texts
 * and the callbacks of their controls. agentsPage() puts together what sessions(), jobs() and
 * phone() return and adds the usage line. Texts and states such as the connection are read while
 * the rows are built, so a later state shows only after another call. The callbacks made here
 * reach the model through the action classes.
 */
#include "model/jobs/hook_actions.h"
#include "model/jobs/phone_actions.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"
#include "ui/settings/settings_pages.h"

namespace vebo {

using namespace Rows;

static QList<Row> sessions(AppModel &model) {
    // Read once, so that the colour of the dot and the action of the chip agree.
    const bool isConnected = model.jobs().hooksConnected();
    // Both chips carry the same name, as they are one place on the page that offers the opposite
    // of the current state. wish() gives a callback, which is stored here and not called.
    const Chip change =
        isConnected ? Chip{"agents.connectChip", "xmark", localized("Scollega", "Disconnect"),
                           wish(model, &HookActions::disconnectHooks)}
                    : Chip{"agents.connectChip", "link", localized("Collega", "Connect"),
                           wish(model, &HookActions::connectHooks), Chip::Look::filled};
    const Words explanation{
        localized("Aggiunge gli hook di Vebo a ~/.claude/settings.json (con backup): ogni "
                  "sessione, anche nel terminale, appare nei Lavori e la puoi approvare a voce.",
                  "Adds Vebo's hooks to ~/.claude/settings.json (backed up): every session, "
                  "terminal included, shows up in Jobs and can be approved by voice."),
        10.5, 0.45};
    return {
        group("agents.connection", {8, 4},
              {line({.name = "agents.status",
                     .sign = {Sign::Kind::dot, isConnected ? Colors::green : Colors::white(0.25)},
                     .title = {model.jobs().hookStatus(), 11.5, 0.75, QFont::Normal, 2},
                     .chips = {change}}),
               text("agents.explanation", explanation)}),
        toggle("announceExternal", {"Annuncia quando finiscono", "Announce when they finish"})};
}

// These switches are given by a name and texts alone, without a value or a callback, so nothing of
// the model is needed here.
static QList<Row> jobs() {
    return {
        toggle("speakDiffSummary", {"Dimmi cosa hanno cambiato", "Tell me what they changed"},
               localized("A fine lavoro: file e righe modificate",
                         "When a job ends: files and lines changed")),
        toggle("autoWorktree",
               {"Worktree per i lavori in parallelo", "Worktrees for parallel jobs"},
               localized("Due lavori sullo stesso repo non si pestano i piedi; poi di' «unisci»",
                         "Two jobs on one repo stay apart; then say “merge”"))};
}

static QList<Row> phone(AppModel &model) {
    const Settings &settings = Settings::shared();
    // Unlike the switches given by a name alone, this one gets its value and its callback here, so
    // that a change goes through PhoneActions. The second pair of parentheses runs what wish()
    // returns at once. The lambda only refers to the model, which must outlive the row.
    QList<Row> rows{toggle(
        QString("agents.phone"), {"Approva dal telefono (ntfy)", "Approve from your phone (ntfy)"},
        localized("Le richieste di permesso arrivano sul telefono con Consenti / Nega. Anche chi "
                  "gestisce il server ntfy potrebbe premere Consenti",
                  "Permission requests reach your phone with Allow / Deny. Whoever runs the ntfy "
                  "server could press Allow, too"),
        settings.ntfyEnabled(),
        [&model](bool on) { wish(model, &PhoneActions::setPhoneApprovals, on)(); })};
    // While phone approvals are off the switch stands alone; the address and the test are built
    // only below this point.
    if (!settings.ntfyEnabled())
        return rows;
    // The same address goes into the row's own value and into the text to read, so that the two
    // cannot differ.
    const QString address = topicAddress(settings.ntfyServer(), settings.ntfyTopic());
    const Row subscription{
        "Subscription",
        "agents.subscription",
        {{"address", address},
         {"text",
          localized("Nell'app ntfy iscriviti a:\n", "In the ntfy app, subscribe to:\n") + address},
         {"code", localized("Codice QR dell'indirizzo", "QR code of the address")}}};
    const Chip test{"agents.testChip", "paperplane.fill",
                    localized("Invia una prova", "Send a test"),
                    wish(model, &PhoneActions::sendPhoneTest)};
    return rows << toggle("ntfyOnlyWhenAway", {"Solo quando sono lontano dal computer",
                                               "Only when I'm away from the computer"})
                << group("agents.subscribing", {6, 4},
                         {subscription, chips("agents.test", {}, {test})});
}

PageRows agentsPage(const PageState &page) {
    const Row usage = text("agents.usage", {page.model.jobs().usageLine(), 11.5, 0.8});
    return {.body = {
                section("agents.sessions", {"Sessioni di Claude Code", "Claude Code sessions"},
                        sessions(page.model)),
                section("agents.jobs", {"Lavori", "Jobs"}, jobs()),
                section("agents.phoneSection", {"Telefono", "Phone"}, phone(page.model)),
                section("agents.usageSection", {"Utilizzo", "Usage"},
                        {group("agents.used", {.around = 4}, {usage})}),
            }};
}

} // namespace vebo
