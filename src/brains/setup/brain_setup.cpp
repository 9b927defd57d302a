/*
 * Carries out what the user chooses when setting up brains: opening sign-up pages, pasting keys,
 * signing in to programs, downloading a local model and checking again. The actions start tasks
 * and return at once. Progress and results reach the user through the model's state, toasts and
 * errors.
 */
#include "brains/setup/brain_setup.h"

#include <QDir>

#include "brains/local/local_brain.h"
#include "brains/online/brain_health.h"
#include "model/notch/notch.h"
#include "model/providers/cli_brains.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "model/skill_io.h"
#include "model/state/brains_state.h"
#include "platform/desktop.h"
#include "system/process/cli_environment.h"

namespace vebo {

BrainSetup::BrainSetup(SetupTools tools)
    : tools_(std::move(tools)) {
    // Uses the member, as the parameter has been moved from.
    tools_.io.model().addActions(this);
}

void BrainSetup::openProviderSignup(const QString &provider) {
    // An unknown provider is ignored.
    if (const ProviderEntry *entry = ProviderCatalog::entry(provider))
        tasks_.start(tools_.openPage(entry->signupURL));
}

void BrainSetup::pasteProviderKey(const QString &provider) {
    if (const ProviderEntry *entry = ProviderCatalog::entry(provider))
        connections_.paste(*entry);
}

void BrainSetup::installCLI(const QString &program) {
    if (const CLIBrainSpec *spec = CLIBrains::spec(program))
        signingIn_.start(signIn(spec));
}

/// Vebo runs no installer: a missing program comes from its maker's page.
Task<> BrainSetup::signIn(const CLIBrainSpec *program) {
    // The entry is used until the last look, minutes later, so it must stay valid that long.
    const QString path = co_await CLIEnvironment::find(program->binary);
    // Shown before a page or terminal opens, so that the user already knows what to do there.
    tools_.io.model().notch().showToast({localized(program->login), "terminal.fill"}, 8s);
    if (path.isEmpty())
        co_await tools_.openPage(program->installPage);
    else if (const Result<> opened =
                 co_await tools_.desktop.applications->openTerminal(QDir::homePath(), {path});
             !opened)
        tools_.showError(opened.error().message + ' ' + localized(program->login), 8s);

    // Looks up to 20 times, 15 seconds apart, so for about five minutes, and stops early once the
    // program is ready. This also runs when no terminal opened, as the error tells the user what
    // to do himself.
    for (int look = 0; look < 20; ++look) {
        co_await tools_.online.clock.pause(15s);
        tools_.health.setStatus({BrainTarget::Kind::cli, program->id},
                                {BrainStatus::State::checking});
        co_await tools_.health.lookForProgram(*program);
        if (tools_.health.statuses().cli.value(program->id).isReady())
            break;
    }
}

void BrainSetup::pullBrainModel() {
    // A fraction that is present means that a download is running; a second one isn't started.
    if (!tools_.io.model().brains().pullFraction())
        pulling_.start(pull());
}

Task<> BrainSetup::pull() {
    AppModel &model = tools_.io.model();
    Settings &settings = tools_.online.settings;
    const QString chosen = settings.brainModel();
    // The on-device choice is no model to download, so the usual one is fetched in its place.
    const QString name = chosen == Settings::onDeviceModel ? Settings::usualBrainModel : chosen;
    model.brains().setPullFraction(0);
    const bool isThere = co_await tools_.local.pull(name, [&model](const PullProgress &progress) {
        model.brains().setPullFraction(progress.fraction());
    });
    // Cleared before the result is looked at. If it stayed after a failure, no further download or
    // check could start.
    model.brains().setPullFraction({});
    if (!isThere) {
        tools_.showError(localized("Download non riuscito", "Download failed"), 3s);
        co_return;
    }
    // If the user has chosen another model during the download, his choice stays.
    if (settings.brainModel() == chosen) // still
        settings.setBrainModel(name);
    co_await tools_.checkLocal();
}

void BrainSetup::recheckBrain() {
    // Skipped during a download, which does this check itself when it succeeds.
    if (!tools_.io.model().brains().pullFraction())
        tasks_.start(tools_.checkLocal());
}

void BrainSetup::downloadOllama() {
    tasks_.start(tools_.openPage("https://ollama.com/download/linux"));
}

void BrainSetup::recheckBrains() {
    // A refresh that is under way may finish instead of starting over.
    if (!rechecking_.isRunning())
        rechecking_.start(tools_.health.refresh());
}

} // namespace vebo
