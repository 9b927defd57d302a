/*
 * Owns the local and the online brain with the conversation they share, keeps both ready and words
 * the reasons when neither answers. start() connects the signals, which lead to new rows in the
 * notch, a new look for the local model or a warm-up. Looks for the local model hold a place in
 * preparations_, so that checkLocal() can wait for the one under way. The focus on a project and
 * an agent is loaded at construction and saved at each change.
 */
#include "assistant/brains/brains.h"

#include "base/log.h"
#include "base/text.h"
#include "base/vebo_files.h"
#include "brains/context_snapshot.h"
#include "brains/local/prepare_local_brain.h"
#include "brains/online/brain_rows.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"

namespace vebo {

// Puts the local model's last failure into words. The model's name is only used where memory is
// lacking, as a smaller model is the remedy there.
static QString describe(LocalBrain::Failure failure, const QString &model) {
    switch (failure) {
    case LocalBrain::Failure::tooSlow:
        return localized("Ci sto mettendo troppo: ripetimelo tra un attimo.",
                         "That's taking too long: ask me again in a moment.");
    case LocalBrain::Failure::lacksMemory:
        return localized("Al modello %1 serve più memoria di quella libera: chiudi qualche "
                         "programma o scegli un modello più piccolo.",
                         "The model %1 needs more memory than is free: close some programs, or "
                         "choose a smaller model.")
            .arg(model);
    case LocalBrain::Failure::noAnswer:
        return localized("Il modello locale non ha dato una risposta: riprova.",
                         "The local model gave no answer: try again.");
    }
}

// Loading in the constructor and saving in focus() both take the path from here, so they can't
// drift apart.
static QString memoryPath() {
    return VeboFiles::path("brain.json");
}

// The header's order counts: conversation_ is built before local and upper, which both get it, so
// a turn answered by one is known to the other. Keys are looked up at each call, as they are
// loaded only after start().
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
    , local(clock, conversation_, places_.modelServer)
    , upper(services_, conversation_, health_, VeboFiles::path("token-ledger.json"))
    , memory_(VeboFiles::loadAs<BrainMemory>(memoryPath())) {}

Brains::~Brains() {
    local.stopServer();
}

void Brains::start() {
    upper.runner().onTarget = [this](const BrainTarget &target) {
        model_.brains().setActiveBrain(mascotBrainOf(target.providerKey()));
    };
    upper.runner().onOutgoing = [this](const QString &line) {
        // Puts the newest line first and keeps 20, so the list can't grow without end.
        model_.everyday().setOutgoing(
            (QStringList(line) + model_.everyday().outgoing()).mid(0, 20));
    };
    health_.onChange = [this] { showRows(); };
    connect(&model_.brains(), &BrainsState::brainStateChanged, this, &Brains::showRows);
    connect(&Settings::shared(), &Settings::brainModelChanged, this, &Brains::prepareLocal);
    connect(&Settings::shared(), &Settings::brainIdleMinutesChanged, this, &Brains::warmLocal);
    connect(&Settings::shared(), &Settings::localeIDChanged, this, [this] {
        // The status is stored as finished text in one language, so it has to be written anew when
        // the language changes.
        model_.brains().setBrainStatus(localBrainLine(model_.brains().brainState()));
        showRows();
        warmLocal();
    });
    connect(&model_.notch(), &Notch::pageChanged, this, [this] {
        // It tells of the tokens that were used meanwhile, and of the models that there are now.
        if (model_.notch().page() != NotchPage::ai)
            return;
        showRows();
        // Opening the page again and again doesn't start a preparation over while one is running.
        if (!preparing_.isRunning())
            prepareLocal();
    });
    connect(&model_.jobs(), &JobsState::projectsChanged, this, &Brains::warmLocal);
    // Neither the health checks nor the local model wait for the keyring, which may take long to
    // answer. loadKeys() tells health_ when the keys are there.
    health_.start();
    tasks_.start(loadKeys());
    prepareLocal();
}

Task<> Brains::loadKeys() {
    const QStringList providers = textsOf(ProviderCatalog::all(), &ProviderEntry::id);
    // The notice comes while the load may still be waiting, for instance for the user to unlock
    // the keyring. It doesn't end the load: keys that arrive after 5 s still count.
    const DelayedCall notice = clock_.after(5s, [this] {
        model_.notch().showError(
            localized("Il portachiavi non risponde", "The keyring doesn't answer"), "key.fill", 6s);
    });
    if (const auto loaded = co_await places_.keys->load(providers); !loaded)
        qCWarning(assistantLog, "no keys: %s", qPrintable(loaded.error().detail));
    // Done after a failed load as well, so that the health checks don't go on waiting for keys.
    health_.lookForKeys();
}

Task<> Brains::preparation() {
    // The place is taken at once and held until this coroutine ends. It doesn't wait for its turn;
    // it is there for checkLocal() to wait behind.
    const TaskQueue::Place place(preparations_);
    co_await prepareLocalBrain(local, model_, projects());
}

// Sorts the command-line agents by what health_ knows of them. With one ready, one signed out and
// one failed, the result is the ready one followed by the failed one.
QList<AITarget> Brains::signedInAgents() const {
    QList<AITarget> agents, failed;
    for (const AITarget agent : enumValues<AITarget>) {
        if (!isCLI(agent))
            continue;
        const BrainStatus *const status =
            health_.statuses().ofAgent(QString(agentEntry(agent).program));
        // An agent without a status, or one still being checked, counts as usable: only a known
        // sign-out leaves an agent out.
        if (!status || status->isReady() || status->state == BrainStatus::State::checking)
            agents.append(agent);
        else if (status->state != BrainStatus::State::signedOut)
            failed.append(agent);
    }
    return agents + failed;
}

Task<> Brains::needLocal() {
    if (!local.isReady())
        co_await checkLocal();
}

Task<> Brains::checkLocal() {
    // The preparation has to be started before this takes its own place in the queue, or there
    // would be nothing in front to wait for.
    if (!preparing_.isRunning())
        prepareLocal();
    const TaskQueue::Place place(preparations_);
    // Being first means that the preparations ahead have given up their places. It says nothing
    // about success, so callers look at local.isReady() afterwards.
    co_await place.first();
}

// Goes by the status of the last look, so it is worth calling checkLocal() first if that may be
// out of date.
QString Brains::whyNoLocalAnswer() const {
    using State = LocalBrainStatus::State;
    const QString name = Settings::shared().brainModel();
    switch (local.status().state) {
    case State::noOllama:
        return localized("Per rispondere su questo computer mi serve Ollama: avvialo, oppure "
                         "installalo ed esegui «ollama pull %1».",
                         "To answer on this computer I need Ollama: start it, or install it and "
                         "run “ollama pull %1”.")
            .arg(name);
    case State::othersServer:
        return localized("Il server dei modelli su questo computer è di un altro utente: non gli "
                         "mando nulla.",
                         "The model server on this computer is another user's: I send it nothing.");
    case State::missingModel:
        return localized("Per rispondere su questo computer mi serve un modello: esegui «ollama "
                         "pull %1».",
                         "To answer on this computer I need a model: run “ollama pull %1”.")
            .arg(name);
    case State::onDevice: // the system's own model, which this one doesn't have
        return noUpperBrainLine();
    case State::starting:
        // A model that is still starting is worded like a slow one, as in both cases asking again
        // in a moment helps.
        return describe(LocalBrain::Failure::tooSlow, name);
    case State::ready:
        // The model is there, so what went wrong is known only from its last attempt.
        return describe(local.lastFailure(), name);
    }
}

QString Brains::noUpperBrainLine() {
    return localized(
        "Per questo mi serve un cervello online: configurane uno in Impostazioni → AI.",
        "For this I need an online brain: set one up in Settings → AI.");
}

QString Brains::noPrivateBrainLine() {
    return localized("Questo è un testo tuo: lo mando solo a un cervello che non registra le "
                     "richieste. Configurane uno in Impostazioni → AI (Claude, Codex, Groq, "
                     "Cloudflare…).",
                     "That's your own text: I only send it to a brain that doesn't log requests. "
                     "Set one up in Settings → AI (Claude, Codex, Groq, Cloudflare…).");
}

QString Brains::noAnswerLine() {
    return localized("Nessun modello online risponde ora: riprova tra poco.",
                     "No online model is answering: try again shortly.");
}

// If a model has served before, the setup is known to work and waiting is enough; otherwise the
// line also points to the settings.
QString Brains::whyNoOnlineAnswer() {
    return upper.runner().lastServed()
               ? noAnswerLine()
               : localized("Nessun modello online risponde: riprova tra poco, o configurane uno in "
                           "Impostazioni → AI.",
                           "No online model is answering: try again shortly, or set one up in "
                           "Settings → AI.");
}

QString Brains::noSeeingBrainLine(Privacy privacy) {
    // No value means that no model fits both pictures and this privacy, so waiting wouldn't help.
    const auto rest = upper.runner().shortestRest(Lane::vision, privacy);
    if (!rest)
        return localized("Nessuno dei tuoi modelli online vede le immagini: aggiungine uno in "
                         "Impostazioni → AI.",
                         "None of your online models can see pictures: add one in Settings → AI.");
    // Rounds up to whole minutes, so that the user isn't told to come back too early: 61 s plus 59
    // s gives 2, while 60 s gives 1. A rest of zero gives 0, which is worded as a minute too.
    const int minutes = int((*rest + 59s) / 1min);
    return minutes <= 1
               ? localized("I modelli che vedono lo schermo ora non rispondono: riprova tra un "
                           "minuto.",
                           "The models that can see the screen don't answer now: try again in a "
                           "minute.")
               : localized("I modelli che vedono lo schermo ora non rispondono: riprova tra %1 "
                           "minuti.",
                           "The models that can see the screen don't answer now: try again in %1 "
                           "minutes.")
                     .arg(minutes);
}

void Brains::setFacts(const ToolBrain::Facts &facts) {
    // Set before the warm-up, which would otherwise prepare the local model with the old facts.
    local.facts = upper.facts = facts;
    warmLocal();
}

void Brains::noteUnanswered(const QString &question) {
    if (upper.runner().wasRefused()) // and so would be all that goes along with it
        return;
    // The question enters the shared history with the failure line as its answer, so that a later
    // "try again" finds it there.
    conversation_.beginTurn(question, clock_.now());
    conversation_.assistant(noAnswerLine(), {});
}

// A missing value keeps what was in focus, so either can be changed alone: focus(name) leaves the
// agent as it is.
void Brains::focus(const std::optional<QString> &project, std::optional<AITarget> agent) {
    memory_ = {.focusAgent = agent ? agent : memory_.focusAgent,
               .focusProject = project ? project : memory_.focusProject};
    // A failure is logged there; the next change is saved with this one.
    (void)VeboFiles::save(memory_, memoryPath());
}

// Renders at most 12 projects, in the user's language. Warming and preparing the local model both
// use this text.
QString Brains::projects() const {
    return ContextSnapshot{.projects = model_.jobs().projects(), .language = userLanguage()}
        .renderProjects(12);
}

void Brains::showRows() {
    // Updated along with the rows because a change of health is also what decides whether hard
    // questions can go online.
    local.easyOnly = upper.isAvailable();
    BrainRows::show(model_, health_.statuses(), upper.runner().ledger(), clock_.now().date(),
                    userLanguage());
}

} // namespace vebo
