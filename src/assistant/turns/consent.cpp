#include "assistant/turns/consent.h"

#include <QRegularExpression>

#include "base/one_of.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "language/day_phrase.h"
#include "language/deed_wish.h"
#include "language/duration_parser.h"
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

/// Whether a day, an hour or a length of time is said.
bool saysWhen(QString said) {
    const QDate today = QDate::currentDate();
    return std::ranges::any_of(
               TextNormalizer::words(said),
               [&](const QString &word) { return DayPhrase::parse(word, today).has_value(); }) ||
           DurationParser::clockTime(said) || DurationParser::seconds(said) ||
           DayPhrase::takeDate(said, today);
}

/// It was made, opened or changed for the user.
bool isJustDone(const QString &name, const Wish &wish) {
    const QString wanted = TextNormalizer::compact(name);
    return !wanted.isEmpty() && std::ranges::any_of(wish.justDone, [&](const QString &done) {
        return TextNormalizer::compact(done).contains(wanted);
    });
}

/// "At five" tells the time of "2026-03-06 17:00".
bool saysTimeOf(const QString &moment, const QString &said) {
    const auto time = DurationParser::clockTime(said);
    const auto wanted = DurationParser::clockTime(moment.section(' ', 1));
    return time && wanted && time->hour % 12 == wanted->hour % 12 && time->minute == wanted->minute;
}

/// However people want something to end: a program, a job, an event …
constexpr Doing ending{
    .verbs =
        "annulla, basta, blocca, cancella, chiudi, disattiva, disconnetti, disdetto, disdici, "
        "disdire, elimina, ferma, interrompi, lascia perdere, leva, non c e piu, rimuovi, "
        "salta, smetti, spegni, stacca, togli, tolgo, "
        "abort, call off, cancel, clear, close, cut, delete, disable, disconnect, done, drop, end, "
        "enough, erase, forget, get rid, halt, kill, no longer, no more, off, out of, quit, "
        "remove, scrap, scratch, shut, skip, stop, strike",
    .orNot = true};

/// And how they want to see something: a program, a page …
constexpr Doing opening{
    .verbs = "apri, avvia, esegui, fammi, guarda, lancia, mostra, serve, usa, vai, vedere, "
             "voglio, bring, check, get, give, go, launch, let, look, need, open, run, "
             "see, show, start, switch, take, use, visit, want"};

/// Nobody can agree to what a question doesn't show: it is left out.
constexpr qsizetype longestShown = 200;

/// What Vebo proposes in a question: "remove the dinner" for "Shall I remove the dinner?"
QString proposalIn(const QString &question) {
    static const QRegularExpression form(
        R"(\b(?:(?:shall|should|may|can) i|(?:want|like) me to|vuoi che(?: io)?|devo|posso)\b([^?]*))",
        QRegularExpression::CaseInsensitiveOption);
    const auto match = form.match(question);
    return match.hasMatch() ? match.captured(1) : question;
}

/// What to ask before a deed; nothing where the user has said all of it, or can take it back.
class Doubts {
public:
    using Question = std::optional<QString>;

    explicit Doubts(const Wish &wish)
        : wish_(wish)
        , own_(wish.said + '\n' + proposalIn(wish.agreedTo)) {}

    template <typename Case>
        requires(Case::effect <= Effect::reversible)
    Question operator()(const Case &) const {
        return std::nullopt;
    }

    // What leaves the computer
    Question operator()(const deed::OpenURL &d) const {
        const bool isNamed = WebAddress::isOneOf(d.url, WebAddress::in(wish_.said));
        const bool isKnown = !WebAddress::isForeign(d.url, wish_.said);
        return unless(
            WebAddress::isOneOf(d.url, wish_.agreed) ||
                (isKnown && (!isNamed || own_.want(d.url.host() + d.url.path(), opening))),
            localized("Apro %1?", "Open %1?").arg(WebAddress::shown(d.url)));
    }
    /// It may carry what was read.
    Question operator()(const OneOf<deed::WebSearch, deed::YoutubeSearch> auto &d) const {
        return unless(own_.cover(d.query),
                      localized("Cerco sul web «%1»?", "Search the web for “%1”?").arg(d.query));
    }
    Question operator()(const deed::PlayMusic &d) const {
        const bool wantsMusic =
            own_.say("ascolta, canzone, metti, musica, suona, hear, listen, music, play, song") ||
            (!own_.onlyAsk() && own_.tellOf(d.what)); // "something the kids can dance to"
        return unless(own_.cover(d.what, wantsMusic ? 9 : 0),
                      localized("Cerco la musica «%1»?", "Look for the music “%1”?").arg(d.what));
    }

    // What begins
    Question operator()(const deed::OpenApp &d) const {
        return unless(wantsProgram(d.app, opening), localized("Apro %1?", "Open %1?").arg(d.app));
    }
    Question operator()(const deed::LastDownload &) const {
        return unless(own_.wantOneOf("download, scaricato", opening),
                      localized("Apro l'ultimo file scaricato?", "Open the latest download?"));
    }
    Question operator()(const deed::OpenResult &d) const {
        const bool wantsResult = d.index && !own_.wanted(opening).isEmpty();
        return unless(
            !d.query || wantsResult ||
                own_.want(QString(*d.query).replace('.', ' ')), // without a name there is none
            localized("Apro il file %1?", "Open the file %1?").arg(d.query.value_or("")));
    }
    Question operator()(const deed::RunShortcut &d) const {
        return unless(own_.want(d.name, opening), localized("Eseguo %1?", "Run %1?").arg(d.name));
    }
    Question operator()(const deed::Delegate &d) const {
        return unless(isTask(d.task),
                      localized("Affido a un agente «%1»?", "Hand “%1” to an agent?").arg(d.task));
    }
    Question operator()(const deed::Orchestrate &d) const {
        QStringList jobs, tasks;
        for (const deed::Orchestrate::Task &one : d.tasks) {
            jobs += one.project + ": " + one.task;
            tasks += one.task;
        }
        return unless(isTask(tasks.join(". ")),
                      localized("Faccio partire questi lavori? %1.", "Start these jobs? %1.")
                          .arg(jobs.join("; ")));
    }
    /// It would cover what the user works on.
    Question operator()(const deed::Draw &d) const {
        return unless(own_.wantOneOf("disegna, illustra, schizzo, draw, illustrate, paint, sketch"),
                      localized("Disegno «%1»?", "Draw “%1”?").arg(d.what));
    }
    /// It asks by itself for each program.
    Question operator()(const deed::AgentTask &) const { return std::nullopt; }
    /// Every brain is told of it from then on.
    Question operator()(const deed::Remember &d) const {
        return unless(!own_.onlyAsk() && own_.hold(d.fact),
                      localized("Me lo ricordo: «%1»?", "Remember “%1”?").arg(d.fact));
    }

    // What ends or changes
    Question operator()(const deed::QuitApp &d) const {
        return unless(isToEnd(d.app) || wantsProgram(d.app, ending),
                      localized("Chiudo %1?", "Quit %1?").arg(d.app));
    }
    Question operator()(const deed::StopJob &) const {
        return unless(own_.wantOneOf("agente, modifiche, agent, changes, running, runs", ending) ||
                          std::ranges::any_of(own_.wanted(ending),
                                              [this](const QString &thing) {
                                                  return isAgentNamed(thing.isEmpty() ? wish_.said
                                                                                      : thing);
                                              }),
                      localized("Fermo il lavoro dell'agente?", "Stop the agent's job?"));
    }
    Question operator()(const deed::RemoveEntry &d) const {
        return unless(
            isToEnd(d.name) || (d.line && own_.want(*d.line)),
            d.line ? localized("Tolgo «%1» da «%2»?", "Take “%1” off “%2”?").arg(*d.line, d.name)
                   : localized("Tolgo «%1»?", "Remove “%1”?").arg(d.name));
    }
    Question operator()(const deed::ChangeEntry &d) const {
        const bool isNote = d.kind == EntryKind::note;
        return unless(isCorrected(d.name) || (own_.want(d.name) && saysWhen(wish_.said)) ||
                          (!own_.onlyAsk() && saysTimeOf(d.change, wish_.said)) ||
                          (isNote && own_.hold(d.change)),
                      localized("Cambio «%1»: %2?", "Change “%1”: %2?").arg(d.name, d.change));
    }
    Question operator()(const deed::CompleteReminder &d) const {
        return unless(isCorrected(d.title) || own_.want(d.title),
                      localized("Segno come fatto «%1»?", "Mark “%1” as done?").arg(d.title));
    }
    Question operator()(const deed::CancelTimer &d) const {
        if (d.label && !saysWhen(*d.label))
            return unless(isToEnd(*d.label) || // "the rice is fine now"
                              own_.want(*d.label, {.verbs = "e, sono, are, is, s"}),
                          localized("Annullo «%1»?", "Cancel “%1”?").arg(*d.label));
        return unless(own_.wantOneOf("sveglia, alarm, timer, wake", ending),
                      localized("Annullo i timer e le sveglie?", "Cancel the timers and alarms?"));
    }
    /// Whoever wants all forgotten needs no brain for it.
    Question operator()(const deed::Forget &d) const {
        const bool isAll = isOneOf(TextNormalizer::normalize(d.fact), V::allFacts);
        constexpr auto forgetting = "cancella, dimentica, memoria, scorda, delete, forget, memory";
        const bool isSaid =
            own_.want(d.fact, {forgetting}) || (own_.tellOf(d.fact) && own_.say(forgetting));
        return unless(!isAll && (isSaid || isCorrected(d.fact)),
                      localized("Dimentico «%1»?", "Forget “%1”?").arg(d.fact));
    }
    /// Neither the keyboard nor the next answer may reach the user then.
    Question operator()(const deed::Volume &d) const {
        const bool silences = d.change.kind == VolumeChange::Kind::mute ||
                              d.change == VolumeChange{VolumeChange::Kind::set, 0};
        const auto isSound = [](const QString &thing) { // and not "that guy in the chat"
            return thing.isEmpty() ||
                   OwnWords(thing).say("audio, computer, suono, tutto, volume, everything, sound");
        };
        return unless(!silences ||
                          std::ranges::any_of(own_.wanted({"muto, silenzia, silenzio, "
                                                           "spegni, togli, mute, off, "
                                                           "quiet, silence, silent, zero"}),
                                              isSound),
                      localized("Tolgo l'audio?", "Turn the sound off?"));
    }
    Question operator()(const deed::Wifi &d) const {
        return unless(
            d.on || own_.wantOneOf("connessione, internet, rete, wi fi, wifi, network", ending) ||
                own_.wantOneOf("aereo, airplane, flight, offline", opening),
            localized("Spengo il Wi-Fi?", "Turn Wi-Fi off?"));
    }
    Question operator()(const deed::Bluetooth &d) const {
        return unless(d.on || own_.wantOneOf("bluetooth, cuffie, headphones", ending),
                      localized("Spengo il Bluetooth?", "Turn Bluetooth off?"));
    }
    /// Push and pull request ask by themselves.
    Question operator()(const deed::Git &d) const {
        switch (d.command) {
        case GitCommand::commit:
        case GitCommand::commitAndPush:
            return unless(own_.wantOneOf("commit"),
                          localized("Faccio un commit?", "Commit the changes?"));
        case GitCommand::merge:
            return unless(own_.wantOneOf("unisci, unire, merge"),
                          localized("Unisco le modifiche nel progetto?",
                                    "Merge the changes into the project?"));
        case GitCommand::undo:
            return unless(
                own_.wantOneOf("annulla, butta, disfa, ripristina, discard, revert, throw, undo"),
                localized("Annullo le modifiche dell'agente?", "Undo the agent's changes?"));
        default:
            return std::nullopt;
        }
    }

private:
    static Question unless(bool isWished, const QString &question) {
        return isWished ? std::nullopt : Question(question);
    }
    bool isToEnd(const QString &name) const {
        return own_.want(name, ending) || (isCorrected(name) && !own_.wanted(ending).isEmpty());
    }
    /// Also by another name, such as "the browser"
    bool wantsProgram(const QString &name, const Doing &doing) const {
        return own_.want(name, doing) ||
               std::ranges::any_of(own_.wanted(doing), [&](const QString &wanted) {
                   return wish_.namesProgram(name, wanted);
               });
    }
    /// Whoever wants to know something may have an agent find it out.
    bool isTask(const QString &task) const {
        return own_.hold(QString(task).remove(wish_.pasted)) && !own_.forbid(task) &&
               (!own_.onlyAsk() || OwnWords(task).onlyAsk());
    }
    bool isCorrected(const QString &name) const {
        return !own_.onlyAsk() && isJustDone(name, wish_);
    }

    const Wish &wish_;
    const OwnWords own_;
};

} // namespace

void keepToOwnWords(Deed &deed, const Wish &wish) {
    if (!wish.mayBeMisled)
        return;
    const OwnWords own(wish.said + '\n' + wish.agreedTo);
    if (auto *const shown = std::get_if<deed::ShowMe>(&deed); shown && !own.cover(shown->request))
        shown->request = wish.said.trimmed();
    if (auto *const weather = std::get_if<deed::Weather>(&deed)) {
        const QString city = weather->city.value_or("");
        weather->isHome &= own.want(city) || own.want(city, {"abito, casa, vivo, home, live"});
    }
    const OwnWords said(wish.said);
    const auto keep = [&](QString &task, const QString &project) { // may also leave out a "not"
        const OwnWords all(wish.said + '\n' + wish.pasted);
        const bool wantsJob = isAgentNamed(wish.said) || DeedWish::of(wish.said) >= DeedWish::deed;
        if (wantsJob && !said.onlyAsk() && !said.forbid(task) &&
            all.tellMostOf(QString(task).remove(project)))
            task = (wish.said.trimmed() + '\n' + wish.pasted).trimmed();
        else
            task.truncate(longestShown);
    };
    if (auto *const work = std::get_if<deed::Delegate>(&deed))
        keep(work->task, work->project);
    if (auto *const work = std::get_if<deed::Orchestrate>(&deed); work && work->tasks.size() == 1)
        keep(work->tasks.first().task, work->tasks.first().project);
    else if (work)
        for (deed::Orchestrate::Task &one : work->tasks)
            one.task.truncate(longestShown / work->tasks.size());
    if (auto *const search = std::get_if<deed::WebSearch>(&deed))
        search->query = own.ownPartOf(search->query);
    if (auto *const search = std::get_if<deed::YoutubeSearch>(&deed))
        search->query = own.ownPartOf(search->query);
    if (auto *const fact = std::get_if<deed::Remember>(&deed);
        fact && !said.onlyAsk() && said.tellMostOf(fact->fact) && !said.hold(fact->fact))
        fact->fact = wish.said.trimmed();
    if (auto *const page = std::get_if<deed::OpenURL>(&deed);
        page && page->url.toEncoded().size() > longestShown &&
        !WebAddress::isOneOf(page->url, WebAddress::in(wish.said) + wish.agreed))
        page->url = page->url.adjusted(QUrl::RemovePath | QUrl::RemoveQuery | QUrl::RemoveFragment);
}

std::optional<QString> question(const Deed &deed, const Wish &wish) {
    const auto question = wish.mayBeMisled ? std::visit(Doubts(wish), deed) : std::nullopt;
    return question ? std::optional(visible(*question)) : std::nullopt;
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
        files && !pointing.isAtFiles(files->query) && !isJustDone(files->query, wish))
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
