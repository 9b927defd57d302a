#include "assistant/turns/consent.h"

#include "base/one_of.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/rules/named_in_request.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/writing.h"
#include "screen/operate/agent_risk.h"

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

/// A yes to a site is none to each of its pages: their addresses could carry secrets away.
bool isAgreed(const QUrl &address, const QStringList &agreed) {
    const auto plain = [](const QUrl &url) {
        QString text = url.toString(QUrl::RemoveScheme | QUrl::FullyEncoded).sliced(2);
        if (text.startsWith("www."))
            text.remove(0, 4);
        return text.endsWith('/') ? text.chopped(1) : text;
    };
    return std::ranges::any_of(agreed, [&](const QString &offered) {
        const QUrl url("https://" + offered);
        return !url.host().isEmpty() && plain(url) == plain(address);
    });
}

/// What is done with the deed, in the words of a question; nothing for one that can do no harm.
struct Questions {
    using Question = std::optional<QString>;

    const Wish &wish;
    const QString &said = wish.said;
    OwnWords own{said};

    Question operator()(const deed::OpenURL &d) const {
        return unless(isAgreed(d.url, wish.agreed) || !AgentRisk::isForeign(d.url, said),
                      localized("Apro %1?", "Open %1?").arg(d.url.toDisplayString()));
    }
    Question operator()(const deed::WebSearch &d) const { return search(d.query); }
    Question operator()(const deed::YoutubeSearch &d) const { return search(d.query); }
    Question operator()(const deed::Delegate &d) const {
        return unless(isWorkWanted(d.task),
                      localized("Affido a un agente «%1»?", "Hand “%1” to an agent?").arg(d.task));
    }
    Question operator()(const deed::Orchestrate &d) const {
        QStringList tasks;
        bool areWanted = true;
        for (const deed::Orchestrate::Task &one : d.tasks) {
            tasks += one.project + ": " + one.task;
            areWanted = areWanted && isWorkWanted(one.task);
        }
        return unless(areWanted,
                      localized("Faccio partire questi lavori? %1.", "Start these jobs? %1.")
                          .arg(tasks.join("; ")));
    }
    Question operator()(const deed::Remember &d) const {
        return unless(isToBeKnown(d.fact),
                      localized("Me lo ricordo: «%1»?", "Remember “%1”?").arg(d.fact));
    }
    /// Whoever wants all forgotten needs no brain for it.
    Question operator()(const deed::Forget &d) const {
        return unless(!isOneOf(TextNormalizer::normalize(d.fact), V::allFacts) &&
                          isMeant("forget dimentica dimenticare dimenticati scorda scordati memory "
                                  "memoria") &&
                          own.tellOf(d.fact),
                      localized("Dimentico «%1»?", "Forget “%1”?").arg(d.fact));
    }
    Question operator()(const deed::RunShortcut &d) const {
        return unless(own.hold(d.name) && !own.onlyAsk(),
                      localized("Eseguo %1?", "Run %1?").arg(d.name));
    }
    /// Neither the keyboard nor the next answer may reach the user then.
    Question operator()(const deed::Wifi &d) const {
        return unless(d.on || TextNormalizer::compact(said).contains("wifi") ||
                          isMeant("internet network connection offline airplane rete connessione "
                                  "aereo"),
                      localized("Spengo il Wi-Fi?", "Turn Wi-Fi off?"));
    }
    Question operator()(const deed::Bluetooth &d) const {
        return unless(d.on || isMeant("bluetooth headphones cuffie"),
                      localized("Spengo il Bluetooth?", "Turn Bluetooth off?"));
    }
    Question operator()(const deed::OpenApp &d) const {
        return unless(isProgramNamed(d.app), localized("Apro %1?", "Open %1?").arg(d.app));
    }
    Question operator()(const deed::QuitApp &d) const {
        return unless(isProgramNamed(d.app) && !own.onlyAsk(),
                      localized("Chiudo %1?", "Quit %1?").arg(d.app));
    }
    Question operator()(const deed::OpenResult &d) const {
        const QString file = d.query.value_or(QString());
        const bool isFound =
            d.index && own.name("open show bring see apri aprire aprilo aprila aprimi aprimela "
                                "mostra mostrami vedere");
        return unless(!d.query || own.name(file) || isFound, // without a name there is none
                      localized("Apro il file %1?", "Open the file %1?").arg(file));
    }
    /// Push and pull request ask by themselves.
    Question operator()(const deed::Git &d) const {
        if (d.command == GitCommand::commit)
            return unless(isMeant("commit committa committare"),
                          localized("Faccio un commit?", "Commit the changes?"));
        if (d.command == GitCommand::merge)
            return unless(isMeant("merge unisci unire unisca"),
                          localized("Unisco le modifiche nel progetto?",
                                    "Merge the changes into the project?"));
        return std::nullopt;
    }
    Question operator()(const deed::RemoveEntry &d) const {
        return unless(isMeant(d.name), localized("Tolgo «%1»?", "Remove “%1”?").arg(d.name));
    }
    Question operator()(const deed::ChangeEntry &d) const {
        return unless(isMeant(d.name), localized("Cambio «%1»?", "Change “%1”?").arg(d.name));
    }
    Question operator()(const deed::CompleteReminder &d) const {
        return unless(isMeant(d.title),
                      localized("Segno come fatto «%1»?", "Mark “%1” as done?").arg(d.title));
    }
    Question operator()(const deed::CancelTimer &d) const {
        return unless(isMeant("timer timers alarm alarms cancel stop sveglia sveglie annulla "
                              "cancella ferma togli spegni " +
                              d.label.value_or(QString())),
                      localized("Annullo il timer o la sveglia?", "Cancel the timer or alarm?"));
    }
    /// It would cover what the user works on.
    Question operator()(const deed::Draw &d) const {
        return unless(own.hold(d.what) ||
                          own.name("disegna disegnami disegnare disegno draw drawing paint sketch"),
                      localized("Disegno «%1»?", "Draw “%1”?").arg(d.what));
    }
    Question operator()(const deed::StopJob &) const {
        return unless((isAgentNamed(said) && !own.onlyAsk()) ||
                          isMeant("stop cancel abort halt end drop kill quit enough ferma fermalo "
                                  "fermare annulla interrompi blocca basta"),
                      localized("Fermo il lavoro dell'agente?", "Stop the agent's job?"));
    }
    Question operator()(const deed::LastDownload &) const {
        return unless(own.name("download downloaded downloads file open apri aprilo scaricato "
                               "scaricata"),
                      localized("Apro l'ultimo file scaricato?", "Open the latest download?"));
    }
    /// It asks by itself for each program.
    Question operator()(const deed::AgentTask &) const { return std::nullopt; }
    template <typename Case>
        requires(Case::effect <= Effect::reversible)
    Question operator()(const Case &) const {
        return std::nullopt;
    }

private:
    Question unless(bool isWanted, const QString &question) const {
        return !wish.mayBeMisled || isWanted ? std::nullopt : std::optional(question);
    }
    /// Whether the user has named it for more than a question.
    bool isMeant(const QString &name) const { return own.name(name) && !own.onlyAsk(); }
    /// It may carry what was read. Whoever wants a search leaves its words to the brain.
    Question search(const QString &query) const {
        const bool isSearchWanted =
            own.name("search web online google internet cerca cercami cercare cercarmi");
        return unless(own.cover(query, isSearchWanted ? 1 : 0),
                      localized("Cerco sul web «%1»?", "Search the web for “%1”?").arg(query));
    }
    bool isProgramNamed(const QString &program) const {
        return own.name(program) || wish.namesProgram(program);
    }
    /// Brains put a task into words of their own. Whoever asks how to delete something wants an
    /// answer, and no work.
    bool isWorkWanted(const QString &task) const {
        return (!own.onlyAsk() || OwnWords(task).onlyAsk()) &&
               (own.hold(task) || (isAgentNamed(said) && own.tellOf(task)));
    }
    bool isToBeKnown(const QString &fact) const {
        const bool isAskedFor = own.name("remember mind memory memorize note forget ricorda "
                                         "ricordati ricordare mente memoria memorizza segnati "
                                         "dimentica dimenticare dimenticati");
        return own.hold(fact) || (isAskedFor && !own.onlyAsk() && own.tellOf(fact));
    }
};

} // namespace

std::optional<QString> question(const Deed &deed, const Wish &wish) {
    const auto question = std::visit(Questions{wish}, deed);
    return question ? std::optional(visible(*question)) : std::nullopt;
}

std::optional<QString> readingQuestion(const Deed &deed, const Wish &wish) {
    if (!wish.mayBeMisled)
        return std::nullopt;
    const Pointing pointing(wish.said);
    if (const auto *look = std::get_if<deed::Look>(&deed); look && !isSpokenOf(*look, pointing))
        return localized("Posso leggere %1?", "May I read %1?").arg(localized(named(look->source)));
    if (std::holds_alternative<deed::ShowMe>(deed) && !pointing.isAtControls())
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

bool isAlwaysTold(const Deed &deed, const Wish &wish) {
    const auto isOwn = [own = OwnWords(wish.said), &wish](const QString &title) {
        return !wish.mayBeMisled || own.name(title);
    };
    if (const auto *event = std::get_if<deed::AddEvent>(&deed))
        return !isOwn(event->title);
    if (const auto *reminder = std::get_if<deed::AddReminder>(&deed))
        return !isOwn(reminder->title);
    if (const auto *note = std::get_if<deed::Note>(&deed))
        return !isOwn(note->text);
    return isOneOf<deed::Delegate, deed::Orchestrate, deed::RunShortcut>(deed);
}

} // namespace vebo::Consent
