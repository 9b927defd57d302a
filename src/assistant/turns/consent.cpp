#include "assistant/turns/consent.h"

#include "base/one_of.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/rules/named_in_request.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/writing.h"
#include "language/web_address.h"

namespace vebo::Consent {

namespace {

/// Whether the words are about one of the agents.
bool isAgentNamed(const QString &said) {
    const Request request(said);
    for (int place = 0; place < request.words().count(); ++place)
        if (rules::targetMatch(request.words().from(place)))
            return true;
    return false;
}

constexpr Text named(LookSource source) {
    switch (source) {
    case LookSource::screen:
        return {"quello che c'è sullo schermo", "what is on the screen"};
    case LookSource::selection:
        return {"il testo selezionato", "the selected text"};
    case LookSource::clipboard:
        return {"quello che hai copiato", "what you copied"};
    }
}

bool isSpokenOf(const deed::Look &look, const Pointing &pointing) {
    return look.source == LookSource::clipboard ? pointing.isAtTheClipboard()
                                                : pointing.isAtTheScreen();
}

// clang-format off

constexpr V::Phrase ending[] = {
    "annulla", "basta", "blocca", "cancella", "chiudi", "chiudere", "disdici", "disdire", "elimina", "ferma",
    "interrompi", "leva", "non vado", "non ci vado", "non c e piu", "rimuovi", "salta", "smetti", "togli",
    "abort", "call off", "called off", "cancel", "clear", "close", "delete", "drop", "end", "enough", "erase",
    "get rid", "halt", "kill", "no longer", "not going", "off my", "off the", "out of my", "out of the",
    "quit", "remove", "scrap", "shut", "skip", "stop",
};
constexpr V::Phrase silencing[] = {
    "annulla", "basta", "cancella", "elimina", "ferma", "niente", "senza", "spegni", "togli",
    "cancel", "clear", "delete", "no", "off", "remove", "stop", "without",
};
constexpr V::Phrase switchingOff[] = {
    "aereo", "disattiva", "disconnetti", "spegni", "stacca",
    "airplane", "disable", "disconnect", "flight mode", "off", "offline",
};
constexpr V::Phrase beingDone[] = {
    "abbiamo", "completa", "fatto", "ho", "segna", "spunta", "stato",
    "been", "complete", "done", "finished", "i", "mark", "tick", "we",
};
constexpr V::Phrase changing[] = {
    "aggiungi", "anticipa", "cambia", "invece", "metti", "modifica", "posticipa", "rimanda", "rinvia",
    "scrivi", "segna", "sposta",
    "add", "bring forward", "change", "delay", "earlier", "instead", "later", "make", "move", "postpone",
    "push", "put", "reschedule", "shift", "write",
};
constexpr V::Phrase forgetting[] = {
    "cancella", "dimentica", "memoria", "scorda", "delete", "forget", "memory",
};
constexpr V::Phrase opening[] = {
    "apri", "mostra", "vedere", "bring", "open", "see", "show",
};
constexpr V::Phrase drawing[] = {
    "disegna", "illustra", "schizzo", "draw", "illustrate", "paint", "sketch",
};
constexpr V::Phrase committing[] = {"commit"};
constexpr V::Phrase merging[] = {"merge", "unisci", "unire"};
constexpr V::Phrase undoing[] = {
    "annulla", "disfa", "ripristina", "discard", "revert", "undo",
};
constexpr V::Phrase downloads[] = {"download", "scaricato"};
constexpr V::Phrase atWork[] = {
    "agente", "lavoro", "agent", "job", "running", "runs", "work",
};
constexpr V::Phrase network[] = {
    "aereo", "connessione", "internet", "rete", "wi fi", "wifi", "wlan",
    "airplane", "connection", "flight mode", "network", "offline",
};
constexpr V::Phrase headphones[] = {"bluetooth", "cuffie", "headphones"};
constexpr V::Phrase timers[] = {"alarm", "sveglia", "timer"};

// clang-format on

/// What the user must have said for a deed to be done at once.
struct Demand {
    QString question;            ///< else, which shows what will happen
    QString about = {};          ///< what the deed names: its telling words
    V::Phrases names = {};       ///< or how people speak of such a thing
    V::Phrases wishes = {};      ///< how they ask for it; empty where naming it does that
    bool isNamed = false;        ///< in another way
    bool suitsQuestions = false; ///< whoever wants to know something may want it
    bool isCorrection = false;   ///< of what Vebo has just written for the user
};

/// Nothing for a deed that the user can take back.
struct Demands {
    using Maybe = std::optional<Demand>;

    const Wish &wish;

    template <typename Case>
        requires(Case::effect <= Effect::reversible)
    Maybe operator()(const Case &) const {
        return std::nullopt;
    }

    // What leaves the computer
    Maybe operator()(const deed::OpenURL &d) const {
        return Demand{.question = localized("Apro %1?", "Open %1?").arg(d.url.toDisplayString()),
                      .isNamed = WebAddress::isOneOf(d.url, wish.agreed) ||
                                 !WebAddress::isForeign(d.url, wish.said)};
    }
    Maybe operator()(const OneOf<deed::WebSearch, deed::YoutubeSearch> auto &d) const {
        return search(d.query);
    }

    // What begins
    Maybe operator()(const deed::OpenApp &d) const {
        return Demand{.question = localized("Apro %1?", "Open %1?").arg(d.app),
                      .about = d.app,
                      .isNamed = wish.namesProgram(d.app)};
    }
    Maybe operator()(const deed::LastDownload &) const {
        return Demand{.question =
                          localized("Apro l'ultimo file scaricato?", "Open the latest download?"),
                      .names = downloads,
                      .suitsQuestions = true};
    }
    Maybe operator()(const deed::OpenResult &d) const {
        if (!d.query) // there is none
            return std::nullopt;
        return Demand{.question = localized("Apro il file %1?", "Open the file %1?").arg(*d.query),
                      .about = *d.query,
                      .names = d.index ? V::Phrases(opening) : V::Phrases(),
                      .suitsQuestions = true};
    }
    Maybe operator()(const deed::RunShortcut &d) const {
        return Demand{.question = localized("Eseguo %1?", "Run %1?").arg(d.name), .about = d.name};
    }
    Maybe operator()(const deed::Delegate &d) const {
        return Demand{
            .question = localized("Affido a un agente «%1»?", "Hand “%1” to an agent?").arg(d.task),
            .about = d.task,
            .suitsQuestions = OwnWords(d.task).onlyAsk()};
    }
    Maybe operator()(const deed::Orchestrate &d) const {
        QStringList jobs, tasks;
        for (const deed::Orchestrate::Task &one : d.tasks) {
            jobs += one.project + ": " + one.task;
            tasks += one.task;
        }
        return Demand{.question =
                          localized("Faccio partire questi lavori? %1.", "Start these jobs? %1.")
                              .arg(jobs.join("; ")),
                      .about = tasks.join(". "),
                      .suitsQuestions = OwnWords(tasks.join(". ")).onlyAsk()};
    }
    /// It would cover what the user works on.
    Maybe operator()(const deed::Draw &d) const {
        return Demand{.question = localized("Disegno «%1»?", "Draw “%1”?").arg(d.what),
                      .names = drawing};
    }
    /// It asks by itself for each program.
    Maybe operator()(const deed::AgentTask &) const { return std::nullopt; }
    /// Every brain is told of it from then on.
    Maybe operator()(const deed::Remember &d) const {
        return Demand{.question = localized("Me lo ricordo: «%1»?", "Remember “%1”?").arg(d.fact),
                      .about = d.fact};
    }

    // What ends
    Maybe operator()(const deed::QuitApp &d) const {
        return Demand{.question = localized("Chiudo %1?", "Quit %1?").arg(d.app),
                      .about = d.app,
                      .wishes = ending,
                      .isNamed = wish.namesProgram(d.app)};
    }
    Maybe operator()(const deed::StopJob &) const {
        return Demand{.question =
                          localized("Fermo il lavoro dell'agente?", "Stop the agent's job?"),
                      .names = atWork,
                      .wishes = ending,
                      .isNamed = isAgentNamed(wish.said)};
    }
    Maybe operator()(const deed::RemoveEntry &d) const {
        return Demand{.question = localized("Tolgo «%1»?", "Remove “%1”?").arg(d.name),
                      .about = d.name,
                      .wishes = ending,
                      .isCorrection = isJustWritten(d.name)};
    }
    Maybe operator()(const deed::ChangeEntry &d) const {
        return Demand{.question =
                          localized("Cambio «%1»: %2?", "Change “%1”: %2?").arg(d.name, d.change),
                      .about = d.name,
                      .wishes = changing,
                      .isCorrection = isJustWritten(d.name)};
    }
    Maybe operator()(const deed::CompleteReminder &d) const {
        return Demand{.question =
                          localized("Segno come fatto «%1»?", "Mark “%1” as done?").arg(d.title),
                      .about = d.title,
                      .wishes = beingDone,
                      .isCorrection = isJustWritten(d.title)};
    }
    Maybe operator()(const deed::CancelTimer &d) const {
        return Demand{.question = d.label ? localized("Annullo «%1»?", "Cancel “%1”?").arg(*d.label)
                                          : localized("Annullo i timer e le sveglie?",
                                                      "Cancel the timers and alarms?"),
                      .about = d.label.value_or(QString()),
                      .names = timers,
                      .wishes = d.label ? V::Phrases() : V::Phrases(silencing),
                      .isCorrection = isJustWritten(d.label.value_or(QString()))};
    }
    /// Whoever wants all forgotten needs no brain for it.
    Maybe operator()(const deed::Forget &d) const {
        const bool isAll = isOneOf(TextNormalizer::normalize(d.fact), V::allFacts);
        return Demand{.question = localized("Dimentico «%1»?", "Forget “%1”?").arg(d.fact),
                      .about = isAll ? QString() : d.fact,
                      .wishes = forgetting,
                      .isCorrection = !isAll && isJustWritten(d.fact)};
    }
    /// Neither the keyboard nor the next answer may reach the user then.
    Maybe operator()(const deed::Wifi &d) const {
        return unless(d.on, {.question = localized("Spengo il Wi-Fi?", "Turn Wi-Fi off?"),
                             .names = network,
                             .wishes = switchingOff});
    }
    Maybe operator()(const deed::Bluetooth &d) const {
        return unless(d.on, {.question = localized("Spengo il Bluetooth?", "Turn Bluetooth off?"),
                             .names = headphones,
                             .wishes = switchingOff});
    }
    /// Push and pull request ask by themselves.
    Maybe operator()(const deed::Git &d) const {
        if (d.command == GitCommand::commit || d.command == GitCommand::commitAndPush)
            return Demand{.question = localized("Faccio un commit?", "Commit the changes?"),
                          .names = committing};
        if (d.command == GitCommand::undo)
            return Demand{.question = localized("Annullo le modifiche dell'agente?",
                                                "Undo the agent's changes?"),
                          .names = undoing};
        return unless(d.command != GitCommand::merge,
                      {.question = localized("Unisco le modifiche nel progetto?",
                                             "Merge the changes into the project?"),
                       .names = merging});
    }

private:
    bool isJustWritten(const QString &name) const {
        const QString wanted = TextNormalizer::compact(name);
        return !wanted.isEmpty() && std::ranges::any_of(wish.justDone, [&](const QString &done) {
            return TextNormalizer::compact(done).contains(wanted);
        });
    }
    static Maybe unless(bool isHarmless, Demand demand) {
        return isHarmless ? std::nullopt : Maybe(std::move(demand));
    }
    /// It may carry what was read. Whoever wants a search leaves its words to the brain.
    Maybe search(const QString &query) const {
        constexpr V::Phrase searching[] = {"search",     "web",      "online",
                                           "google",     "internet", "look up",
                                           "look it up", "find out", "cerca"};
        const OwnWords own(wish.said + '\n' + wish.agreedTo);
        return Demand{.question =
                          localized("Cerco sul web «%1»?", "Search the web for “%1”?").arg(query),
                      .isNamed = own.cover(query, own.say(searching) ? 1 : 0)};
    }
};

/// Whoever wants to know something wants nothing started or ended. What can come back needs to be
/// half told, all else whole: "the dentist" isn't yet "the dentist's bill".
bool isWanted(const Demand &demand, Effect effect, const Wish &wish) {
    const OwnWords own(wish.said + '\n' + wish.agreedTo);
    if (effect == Effect::sending)
        return demand.isNamed;
    if (own.onlyAsk() && !demand.suitsQuestions)
        return false;
    if (demand.isCorrection)
        return true;
    const bool isNamed =
        demand.isNamed || own.say(demand.names) ||
        (effect == Effect::taking ? own.tellOf(demand.about) : own.hold(demand.about));
    return isNamed && (demand.wishes.empty() || own.say(demand.wishes));
}

} // namespace

void keepToOwnWords(Deed &deed, const Wish &wish) {
    const OwnWords own(wish.said + '\n' + wish.agreedTo);
    if (auto *const shown = std::get_if<deed::ShowMe>(&deed);
        shown && wish.mayBeMisled && !own.cover(shown->request))
        shown->request = wish.said.trimmed();
    const bool isForAgent = wish.mayBeMisled && isAgentNamed(wish.said) && !own.onlyAsk();
    const auto keep = [&](QString &task) {
        if (isForAgent && own.tellOf(task) && !own.hold(task))
            task = wish.said.trimmed();
    };
    if (auto *const work = std::get_if<deed::Delegate>(&deed))
        keep(work->task);
    if (auto *const work = std::get_if<deed::Orchestrate>(&deed); work && work->tasks.size() == 1)
        keep(work->tasks.first().task);
}

std::optional<QString> question(const Deed &deed, const Wish &wish) {
    const auto demand = wish.mayBeMisled ? std::visit(Demands{wish}, deed) : std::nullopt;
    return demand && !isWanted(*demand, effectOf(deed), wish)
               ? std::optional(visible(demand->question))
               : std::nullopt;
}

std::optional<QString> readingQuestion(const Deed &deed, const Wish &wish) {
    if (!wish.mayBeMisled)
        return std::nullopt;
    const Pointing pointing(wish.said);
    if (const auto *look = std::get_if<deed::Look>(&deed); look && !isSpokenOf(*look, pointing))
        return localized("Posso leggere %1?", "May I read %1?").arg(localized(named(look->source)));
    const auto *guide = std::get_if<deed::Walkthrough>(&deed);
    if ((std::holds_alternative<deed::ShowMe>(deed) && !pointing.isAtControls()) ||
        (guide && !OwnWords(wish.said).tellOf(guide->task)))
        return localized("Posso guardare lo schermo?", "May I look at the screen?");
    if (isOneOf<deed::Agenda, deed::Reminders>(deed) && !pointing.isAtPlans())
        return localized("Posso guardare i tuoi impegni?", "May I look at your plans?");
    if (const auto *files = std::get_if<deed::FindFiles>(&deed);
        files && !pointing.isAtFiles(files->query))
        return visible(localized("Cerco «%1» tra i tuoi file?", "Search your files for “%1”?")
                           .arg(files->query));
    return std::nullopt;
}

std::optional<QString> reading(const Deed &deed) {
    if (const auto *look = std::get_if<deed::Look>(&deed))
        return localized("Leggo %1", "Reading %1").arg(localized(named(look->source)));
    if (const auto *files = std::get_if<deed::FindFiles>(&deed))
        return visible(localized("Cerco «%1» tra i tuoi file", "Searching your files for “%1”")
                           .arg(files->query));
    return std::nullopt;
}

} // namespace vebo::Consent
