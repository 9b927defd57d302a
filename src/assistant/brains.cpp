/*
 * Owns the system's, the local and the online brains and keeps them ready. After start(), signals
 * from the model and the settings lead either to new rows in the notch or to the local model being
 * prepared or warmed again. Keys are loaded in the background, and the health checks begin only
 * after that.
 */
#include "assistant/brains.h"

#include "assistant/assistant_log.h"
#include "base/vebo_files.h"
#include "brains/local/prepare_local_brain.h"
#include "brains/online/brain_rows.h"
#include "model/provider_catalog.h"
#include "model/settings.h"

namespace vebo {

// Members are built in the order of the header, not of this list: places_ comes before http_ and
// services_, which use it. The lambda looks a key up at each call, so keys that loadKeys() brings
// later are found too.
Brains::Brains(Clock &clock, AppModel &model, Places places)
    : clock_(clock)
    , model_(model)
    , places_(std::move(places))
    , http_(places_.providers)
    , services_{Settings::shared(), clock, http_,
                [this](const QString &provider) {
                    return places_.keys->key(provider).value_or(QString());
                }}
    , health_(services_)
    , system(systemModel_, clock, VeboFiles::path("brain.json"))
    , local(clock, places_.modelServer)
    , upper(services_, health_, VeboFiles::path("token-ledger.json")) {}

Brains::~Brains() {
    local.stopServer();
}

void Brains::start() {
    upper.runner().onTarget = [this](const BrainTarget &target) {
        model_.setActiveBrain(mascotBrainOf(target.providerKey()));
    };
    upper.runner().onOutgoing = [this](const QString &line) {
        // The newest line goes in front and 20 are kept, so a 21st pushes out the oldest.
        model_.setOutgoing((QStringList(line) + model_.outgoing()).mid(0, 20));
    };
    health_.onChange = [this] { showRows(); };
    connect(&model_, &AppModel::brainStateChanged, this, &Brains::showRows);
    connect(&Settings::shared(), &Settings::brainModelChanged, this, &Brains::prepareLocal);
    connect(&Settings::shared(), &Settings::localeIDChanged, this, &Brains::showRows);
    connect(&model_, &AppModel::projectsChanged, this, &Brains::warmLocal);
    tasks_.start(loadKeys());
    prepareLocal();
}

Task<> Brains::loadKeys() {
    QStringList providers;
    for (const ProviderEntry &entry : ProviderCatalog::all())
        providers.append(entry.id);
    // A failed load doesn't end the start. Each failure is logged, but only a time-out is shown to
    // the user.
    if (const auto loaded = co_await places_.keys->load(providers); !loaded) {
        qCWarning(assistantLog, "no keys: %s", qPrintable(loaded.error().detail));
        if (loaded.error().code == Error::Code::timedOut)
            model_.showToast(
                {.text = localized("Il portachiavi non risponde", "The keyring doesn't answer"),
                 .symbol = "key.fill",
                 .isError = true},
                6s);
    }
    // Comes after the load, whether or not it worked, so that the checks can find the keys.
    health_.start();
}

void Brains::prepareLocal() {
    preparing_.start(prepareLocalBrain(local, system, model_, projects()));
}

void Brains::setFacts(const QString &facts) {
    // Both brains get the same facts, and before the warm-up, so that the local model is warmed
    // with the new ones.
    local.facts = upper.facts = facts;
    warmLocal();
}

void Brains::warmLocal() {
    tasks_.start(local.warm(projects()));
}

QString Brains::projects() const {
    return ContextSnapshot{.projects = model_.projects(), .italian = Settings::shared().isItalian()}
        .renderProjects(12);
}

void Brains::showRows() {
    // The local model is limited to easy questions while an online brain is available. It is set
    // here because this runs at each change of health.
    local.easyOnly = upper.isAvailable();
    BrainRows::show(model_, health_.statuses(), upper.runner().ledger(), clock_.now().date(),
                    Settings::shared().isItalian());
}

} // namespace vebo
