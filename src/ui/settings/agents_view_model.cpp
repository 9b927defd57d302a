/*
 * Supplies the settings page for coding agents with its words and with the action of its
 * connection button. texts() builds a fresh map on each call, with the topic address as part of
 * one text. The constructor passes changes of the settings on as textsChanged, so that a reader
 * can fetch the map again. tapConnection() works on the model instead and leaves the texts alone.
 */
#include "ui/settings/agents_view_model.h"

#include "model/jobs/hook_actions.h"
#include "model/state/jobs_state.h"

namespace vebo {

AgentsViewModel::AgentsViewModel(QObject *parent)
    : ViewModel(parent) {
    // With this object as the receiver, Qt drops the connection when it is destroyed, so the
    // shared settings do not call into a page that is gone.
    connect(&Settings::shared(), &Settings::changed, this, &AgentsViewModel::textsChanged);
}

QVariantMap AgentsViewModel::texts() {
    // The texts are found by string keys, so a key renamed here alone is not noticed when
    // compiling and leaves its reader without a value.
    return {
        {"sessions", localized("Sessioni di Claude Code", "Claude Code sessions")},
        {"connect", localized("Collega", "Connect")},
        {"disconnect", localized("Scollega", "Disconnect")},
        {"explanation",
         localized("Aggiunge gli hook di Vebo a ~/.claude/settings.json (con backup): ogni "
                   "sessione, anche nel terminale, appare nei Lavori e la puoi approvare a voce.",
                   "Adds Vebo's hooks to ~/.claude/settings.json (backed up): every session, "
                   "terminal included, shows up in Jobs and can be approved by voice.")},
        {"announce", localized("Annuncia quando finiscono", "Announce when they finish")},

        {"jobs", localized("Lavori", "Jobs")},
        {"changes", localized("Dimmi cosa hanno cambiato", "Tell me what they changed")},
        {"changesDetail", localized("A fine lavoro: file e righe modificate",
                                    "When a job ends: files and lines changed")},
        {"worktrees",
         localized("Worktree per i lavori in parallelo", "Worktrees for parallel jobs")},
        {"worktreesDetail",
         localized("Due lavori sullo stesso repo non si pestano i piedi; poi di' «unisci»",
                   "Two jobs on one repo stay apart; then say “merge”")},

        {"phone", localized("Telefono", "Phone")},
        {"approve", localized("Approva dal telefono (ntfy)", "Approve from your phone (ntfy)")},
        {"approveDetail",
         localized("Le richieste di permesso arrivano sul telefono con Consenti / Nega. Anche chi "
                   "gestisce il server ntfy potrebbe premere Consenti",
                   "Permission requests reach your phone with Allow / Deny. Whoever runs the ntfy "
                   "server could press Allow, too")},
        {"onlyWhenAway", localized("Solo quando sono lontano dal computer",
                                   "Only when I'm away from the computer")},
        {"subscribe",
         localized("Nell'app ntfy iscriviti a:\n", "In the ntfy app, subscribe to:\n") + address()},
        {"code", localized("Codice QR dell'indirizzo", "QR code of the address")},
        {"test", localized("Invia una prova", "Send a test")},

        {"usage", localized("Utilizzo", "Usage")},
    };
}

void AgentsViewModel::tapConnection() {
    // One button serves both ways: the state is read at the tap, so connected hooks are
    // disconnected and otherwise they are connected. The actions may be null; then both branches
    // are passed over and the tap does nothing.
    auto *hooks = model().actions<HookActions>();
    if (hooks && model().jobs().hooksConnected())
        hooks->disconnectHooks();
    else if (hooks)
        hooks->connectHooks();
}

} // namespace vebo
