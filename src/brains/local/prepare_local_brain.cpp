/*
 * Brings the local brain into service and keeps the app's model in step with it.
 * prepareLocalBrain() may first show a start notice, waits for the brain to prepare, then
 * publishes its models, status line, readiness and state. localBrainLine() words a status in
 * Italian or English.
 */
#include "brains/local/prepare_local_brain.h"

#include "base/text.h"
#include "brains/local/local_brain.h"
#include "model/app_model.h"
#include "model/state/brains_state.h"

namespace vebo {

QString localBrainLine(const LocalBrainStatus &status) {
    using State = LocalBrainStatus::State;
    switch (status.state) {
    case State::ready:
        return status.model + localized(" · sul computer, attivo", " · on this computer, running");
    case State::missingModel:
        // Both places are filled: for a model "m1" the line reads "m1 missing (ollama pull m1)".
        return localized("Manca %1 (ollama pull %1)", "%1 missing (ollama pull %1)")
            .replace("%1", status.model);
    case State::starting:
        return localized("Avvio del modello locale…", "Starting the local model…");
    case State::noOllama:
        return localized("Ollama non disponibile", "Ollama unavailable");
    case State::othersServer:
        return localized("Il server locale è di un altro utente: non lo uso",
                         "The local server is another user's: I don't use it");
    case State::onDevice:
        return localized("Non disponibile: il sistema non ha un modello proprio",
                         "Unavailable: the system has no model of its own");
    }
}

// The brain and the model are held by reference across the wait, so both must outlive the task.
Task<> prepareLocalBrain(LocalBrain &brain, AppModel &model, QString projects) {
    const auto showStart = [&] {
        // Readiness isn't touched here; it keeps its last value until the look is over.
        model.brains().setBrainStatus(localBrainLine({}));
        model.brains().setBrainState({});
    };
    if (brain.status().state == LocalBrainStatus::State::starting)
        showStart();
    // A look that finds everything as it was leaves the page still.
    const DelayedCall notice = model.clock().after(300ms, showStart);
    co_await brain.prepare(projects);
    const LocalBrainStatus &status = brain.status();
    model.brains().setBrainModels(brain.installedModels());
    model.brains().setBrainStatus(localBrainLine(status));
    model.brains().setBrainReady(brain.isReady());
    model.brains().setBrainState(status);
}

} // namespace vebo
