/*
 * Works out what to offer when the model on this computer can't be used: a download, an
 * installation of Ollama or just another check. `localModelRemedy` chooses by the state of the
 * local brain, and its helpers build the rows. An empty list tells the caller that there is
 * nothing to put right.
 */
#include "model/setup_actions.h"
#include "model/state/brains_state.h"
#include "ui/settings/settings_pages.h"

namespace vebo {

using namespace Rows;

static QList<Row> download(AppModel &model, const QString &why) {
    const QString label = localized("Scarica il modello", "Download the model");
    // While there is a fraction, the bar replaces both the reason and the button, so no second
    // download can be started from here. The percentage is cut off, not rounded: 0.427 shows as
    // 42%.
    if (const auto fraction = model.brains().pullFraction())
        return {progress("local.bar", label, *fraction),
                text("local.progress",
                     {QString::number(int(*fraction * 100)) + '%', 11, 0.6, QFont::Normal, 1})};
    return {
        text("local.lack", {why}),
        chips("local.actions", {{"local.download", "arrow.down.circle.fill", label,
                                 wish(model, &SetupActions::pullBrainModel), Chip::Look::filled}})};
}

static Chip checkAgain(AppModel &model) {
    return {"local.recheck", "arrow.clockwise", localized("Ricontrolla", "Check again"),
            wish(model, &SetupActions::recheckBrain)};
}

static QList<Row> install(AppModel &model) {
    return {
        text("local.lack",
             {localized("Se ne vuoi uno, installa Ollama (gratuito), poi premi Ricontrolla.",
                        "If you want one, install Ollama (free), then press Check again.")}),
        chips("local.actions", {{"local.getOllama", "arrow.down.circle.fill",
                                 localized("Scarica Ollama", "Get Ollama"),
                                 wish(model, &SetupActions::downloadOllama), Chip::Look::filled},
                                checkAgain(model)})};
}

QList<Row> localModelRemedy(AppModel &model) {
    using enum LocalBrainStatus::State;
    switch (model.brains().brainState().state) {
    case missingModel:
        return download(model, localized("Manca il modello %1 (circa 4 GB).",
                                         "The %1 model is missing (about 4 GB).")
                                   .arg(model.brains().brainState().model));
    case onDevice: // the system's own model, which this one doesn't have
        return download(
            model, localized("Non hai scelto un modello locale.", "No local model is chosen."));
    case noOllama:
        return install(model);
    // Neither a download nor an installation is offered in this state, only a new check.
    case othersServer:
        return {chips("local.actions", {checkAgain(model)})};
    case ready:
    // A model that is still starting lacks nothing, so it is treated like a ready one.
    case starting:
        return {};
    }
}

} // namespace vebo
