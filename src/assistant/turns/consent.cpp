#include "assistant/turns/consent.h"

#include <functional>

#include <QRegularExpression>
#include <QTime>

#include "base/one_of.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "language/deed_wish.h"
#include "language/duration_parser.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/rules/named_in_request.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/small_words.h"
#include "language/vocabulary/writing.h"
#include "language/web_address.h"
#include "skills/timers/timer_texts.h"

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

/// What people call what a deed changes that has no name and can be taken back, and how they are
/// asked about it.
struct Nameless {
    const char *kinds;
    Text question;
};
constexpr Nameless sound{"alto|audio|basso|canzone|forte|musica|pausa|piano|rumore|silenzio|suono|"
                         "volume|zero|loud|music|mute|noise|pause|quiet|silence|song|sound|track",
                         {"Cambio l'audio o la musica?", "Change the sound or the music?"}};
constexpr Nameless lastDeed{"annulla|indietro|rimetti|back|undo",
                            {"Annullo l'ultima cosa fatta?", "Undo what was done last?"}};
constexpr Nameless desktop{
    "blocca|buio|chiaro|finestra|luce|luminosita|scheda|schermo|scuro|bright|"
    "dark|display|light|lock|screen|screenshot|tab|window",
    {"Cambio qualcosa sullo schermo?", "Change something on the screen?"}};

constexpr Nameless notifications{"non disturbare|notifiche|not disturb|notifications|focus",
                                 {"Cambio «Non disturbare»?", "Change “Do not disturb”?"}};

template <typename Case>
constexpr const Nameless &changed() {
    return OneOf<Case, deed::Music, deed::Media, deed::PlayMix> ? sound
           : std::is_same_v<Case, deed::Focus>                  ? notifications
           : std::is_same_v<Case, deed::TakeBack>               ? lastDeed
                                                                : desktop;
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
        if constexpr (Case::effect == Effect::none || std::is_same_v<Case, deed::Write>)
            return std::nullopt; // which is only shown
        const Nameless &thing = changed<Case>();
        return unless(!wish_.hasRead || isMeant(thing.kinds), localized(thing.question));
    }

    // What is written down for the user, and may be what others want of them
    Question operator()(const deed::AddEvent &d) const {
        return written(
            d.title,
            "agenda|appuntamento|calendario|data|evento|appointment|calendar|date|diary|event");
    }
    Question operator()(const deed::AddReminder &d) const {
        return written(d.title, "promemoria|ricorda|ricordami|remind");
    }
    Question operator()(const deed::Note &d) const {
        return written(d.text, "lista|nota|list|note");
    }
    Question operator()(const deed::Alarm &d) const {
        const QString time = QTime(d.hour, d.minute).toString("H:mm");
        return begins(isMeant(DurationParser::clockTime, "sveglia|alarm|wake"),
                      localized("Metto una sveglia alle %1?", "Set an alarm for %1?").arg(time));
    }
    Question operator()(const deed::Timer &d) const { return timed(d.seconds); }
    Question operator()(const deed::ChangeTimer &d) const { return timed(std::abs(d.seconds)); }

    // What leaves the computer
    Question operator()(const deed::OpenURL &d) const {
        const bool isPasted = // and nothing else: "open this: …"
            own_.tell(Aim::open) && !wish_.pasted.trimmed().contains(QRegularExpression("\\s")) &&
            WebAddress::isOneOf(d.url, WebAddress::in(wish_.pasted));
        return unless(isPasted || WebAddress::isOneOf(d.url, wish_.agreed) ||
                          !WebAddress::isForeign(d.url, wish_.said, wish_.hasRead),
                      localized("Apro %1?", "Open %1?").arg(WebAddress::shown(d.url)));
    }
    /// It may carry what was read.
    Question operator()(const OneOf<deed::WebSearch, deed::YoutubeSearch> auto &d) const {
        const OwnWords heard(wish_.said + wish_.before + ' ' + wish_.heard); // "look it up"
        return unless(own_.cover(d.query) || (own_.orderIt() && heard.cover(d.query)),
                      localized("Cerco sul web «%1»?", "Search the web for “%1”?").arg(d.query));
    }
    Question operator()(const deed::PlayMusic &d) const {
        const bool wantsMusic = // "something the kids can dance to"
            own_.tell(Aim::play) || own_.speakOf("canzone|musica|music|song") ||
            (!own_.onlyAsk() && own_.name(d.what));
        return unless(OwnWords(wish_.said + '\n' + wish_.playing)
                          .cover(d.what, wantsMusic ? 9 : 0, wish_.told),
                      localized("Cerco la musica «%1»?", "Look for the music “%1”?").arg(d.what));
    }

    // What begins
    Question operator()(const deed::OpenApp &d) const {
        return undoable(meanProgram(Aim::open, d.app),
                        localized("Apro %1?", "Open %1?").arg(d.app));
    }
    Question operator()(const deed::LastDownload &) const {
        return unless(own_.want(Aim::open, {}, "download|scaricato"),
                      localized("Apro l'ultimo file scaricato?", "Open the latest download?"));
    }
    Question operator()(const deed::OpenResult &d) const {
        const bool isMeant = d.index || own_.mean(QString(d.query.value_or("")).replace('.', ' '));
        return unless(!d.query || // without a name there is none
                          (isMeant && (own_.tell(Aim::open) || own_.orderIt())),
                      localized("Apro il file %1?", "Open the file %1?").arg(d.query.value_or("")));
    }
    Question operator()(const deed::RunShortcut &d) const {
        return unless(!own_.onlyAsk() && own_.hold(d.name),
                      localized("Eseguo %1?", "Run %1?").arg(d.name));
    }
    Question operator()(const deed::Delegate &d) const {
        const QString place = d.project.isEmpty() ? "" : " in " + d.project;
        return unless(
            isTask(d.task),
            localized("Affido a un agente «%1»%2?", "Hand “%1” to an agent%2?").arg(d.task, place));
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
        return unless((!own_.onlyAsk() && own_.hold(d.what)) || own_.tell(Aim::draw),
                      localized("Disegno «%1»?", "Draw “%1”?").arg(d.what));
    }
    /// It asks by itself for each program.
    Question operator()(const deed::AgentTask &) const { return std::nullopt; }
    /// Every brain is told of it from then on.
    Question operator()(const deed::Remember &d) const {
        const bool isTold = // "ricordamelo"
            own_.pointBack(Aim::note) &&
            OwnWords(wish_.heard + wish_.before + wish_.said + wish_.justDone.join(' '))
                .tellMostOf(d.fact);
        const bool isAll = OwnWords(d.fact).hold(wish_.said); // "e che Dario non beve"
        return undoable(isTold || isAll || (!own_.onlyAsk() && own_.hold(d.fact)),
                        localized("Me lo ricordo: «%1»?", "Remember “%1”?").arg(d.fact));
    }

    // What ends or changes, and mostly can be brought back
    Question operator()(const deed::QuitApp &d) const {
        return ends(isPointedAt(Aim::end, d.app) || meanProgram(Aim::end, d.app),
                    localized("Chiudo %1?", "Quit %1?").arg(d.app));
    }
    Question operator()(const deed::StopJob &d) const {
        return unless(endWork(d.project),
                      localized("Fermo il lavoro dell'agente?", "Stop the agent's job?"));
    }
    Question operator()(const deed::RemoveEntry &d) const {
        return ends(
            want(Aim::end, d.name) ||
                (d.line && (own_.mean(*d.line) || isPointedAt(Aim::end, *d.line))),
            d.line ? localized("Tolgo «%1» da «%2»?", "Take “%1” off “%2”?").arg(*d.line, d.name)
                   : localized("Tolgo «%1»?", "Remove “%1”?").arg(d.name));
    }
    Question operator()(const deed::ChangeEntry &d) const {
        const bool isLine = d.kind == EntryKind::note && !d.isName;
        const bool isLength = !isLine && d.change.isEmpty(); // "till one"
        return undoable(
            want(Aim::change, d.name) || (isLength && wish_.hasJustDone(d.name)) ||
                ((isLine || wish_.hasJustDone(d.name)) && own_.hold(d.change)) ||
                (isLine && !own_.onlyWantWords() && !wish_.isAnother &&
                 (wish_.hasJustDone(d.name) || // "put the total there as well"
                  (own_.name(d.name) && (!wish_.pasted.isEmpty() || own_.tellMostOf(d.change))))),
            localized("Cambio «%1»: %2?", "Change “%1”: %2?").arg(d.name, d.change));
    }
    Question operator()(const deed::CompleteReminder &d) const {
        return ends(isPointedAt(Aim::end, d.title) || own_.mean(d.title),
                    localized("Segno come fatto «%1»?", "Mark “%1” as done?").arg(d.title));
    }
    Question operator()(const deed::CancelTimer &d) const {
        static const OwnWords ringing("suonare sveglia alarm ring wake");
        const bool isNotToRing = std::ranges::any_of(own_.wishes(), [](const Clause &clause) {
            return clause.denies(clause.words.size()) && // "don't wake me"
                   std::ranges::any_of(clause.words, std::bind_front(&OwnWords::contain, ringing));
        });
        return ends(isNotToRing || want(Aim::end, d.label.value_or(""), "sveglia|alarm|timer"),
                    localized("Annullo i timer e le sveglie?", "Cancel the timers and alarms?"));
    }
    Question operator()(const deed::Forget &d) const {
        if (isOneOf(TextNormalizer::normalize(d.fact), V::allFacts)) // that needs no brain
            return localized("Dimentico tutto?", "Forget everything?");
        return ends(want(Aim::end, d.fact, "memoria|memory|you know") ||
                        own_.want(Aim::forget, d.fact,
                                  "mio|mia|my|" + OwnWords({}).addedBy(d.fact).join('|')),

                    localized("Dimentico «%1»?", "Forget “%1”?").arg(d.fact));
    }
    /// Neither the keyboard nor the next answer may reach the user then.
    Question operator()(const deed::Volume &d) const {
        const bool silences = d.change.kind == VolumeChange::Kind::mute ||
                              d.change == VolumeChange{VolumeChange::Kind::set, 0};
        return ends(isMeant(sound.kinds),
                    silences ? localized("Tolgo l'audio?", "Turn the sound off?")
                             : localized("Cambio il volume?", "Change the volume?"));
    }
    Question operator()(const deed::Wifi &d) const {
        return ends(
            d.on || own_.mean("aereo airplane flight offline") ||
                own_.want(Aim::end, {}, "connessione|internet|rete|wi fi|wifi|connection|network"),
            localized("Spengo il Wi-Fi?", "Turn Wi-Fi off?"));
    }
    Question operator()(const deed::Bluetooth &d) const {
        return ends(d.on || own_.mean("bluetooth cuffie headphones"),
                    localized("Spengo il Bluetooth?", "Turn Bluetooth off?"));
    }
    /// Push and pull request ask by themselves, too.
    Question operator()(const deed::Git &d) const {
        switch (d.command) {
        case GitCommand::commit:
        case GitCommand::commitAndPush: {
            const QString question = localized("Faccio un commit?", "Commit the changes?");
            return begins(own_.tell(Aim::note) || own_.speakOf("commit|git|modifiche|changes"),
                          question);
        }
        case GitCommand::merge:
            return unless(own_.speakOf("unisci|unire|branch|main|merge"),
                          localized("Unisco le modifiche nel progetto?",
                                    "Merge the changes into the project?"));
        case GitCommand::undo:
            return unless(endWork(d.project.value_or("")) && !own_.say("commit"),
                          localized("Un commit non lo annullo. Annullo quello che l'agente non ha "
                                    "ancora committato?",
                                    "I can't undo a commit. Undo what the agent hasn't committed "
                                    "yet?"));
        case GitCommand::push:
        case GitCommand::pr:
            return unless(!own_.onlyWantWords(),
                          localized("Pubblico le modifiche?", "Publish the changes?"));
        default:
            return std::nullopt;
        }
    }

private:
    static Question unless(bool isWished, const QString &question) {
        return isWished ? std::nullopt : Question(question);
    }
    /// "Don't set any alarm" names one as well.
    Question begins(bool isMeant, const QString &question) const {
        return unless(isMeant && !own_.forbid(question), question);
    }
    /// For what Vebo tells and can take back. Nobody but the user can want it where the brain has
    /// read nothing of others, but one that errs may do more than was meant.
    Question undoable(bool isMeant, const QString &question) const {
        const bool isOnlyOne =
            !wish_.isAnother || own_.speakOf("tutto|entrambi|all|altogether|both|everything");
        const bool mayBeMeant = !wish_.hasRead && wish_.agreedTo.isEmpty() && !own_.onlyAsk() &&
                                !nameOther(question) && isOnlyOne;
        return unless(isMeant || mayBeMeant, question);
    }
    /// Unlike "cancel it" and "cancel my appointment"
    bool nameOther(const QString &question) const {
        const OwnWords known(question + " altogether both clock"); // "my 3 o'clock"
        return std::ranges::any_of(Clause::of(wish_.said), [&](const Clause &clause) {
            QStringList telling = clause.telling();
            telling.removeIf([&](const QString &word) {
                return isOneOf(QStringView(word), V::kindsOfThings) || known.contain(word) ||
                       Clause{word, {word}}.tells(Aim::end);
            });
            return !clause.asks && telling.size() > (clause.tells(Aim::end) ? 0 : 1); // its verb
        });
    }
    /// The same for what ends: "take a note" wants nothing to end.
    Question ends(bool isMeant, const QString &question) const {
        const auto isForOther = [](const Clause &clause) {
            return !clause.mayBeFor(Aim::end, OwnWords({}));
        };
        const bool wantsOther =
            !own_.tell(Aim::end) && std::ranges::any_of(own_.wishes(), isForOther);
        return wantsOther ? unless(isMeant, question) : undoable(isMeant, question);
    }
    Question timed(int seconds) const {
        return begins(isMeant(DurationParser::seconds, "timer"),
                      localized("Metto un timer di %1?", "Set a timer for %1?")
                          .arg(TimerTexts::duration(seconds)));
    }
    /// "Wake me at six", "ten more minutes"; "add milk to the list" wants no timer.
    template <typename Time>
    bool isMeant(std::optional<Time> (*timeIn)(QStringView), const QString &kinds) const {
        return !wish_.hasRead || own_.speakOf(kinds) ||
               std::ranges::any_of(own_.wishes(), [&](const Clause &clause) {
                   return timeIn(clause.text).has_value();
               });
    }
    /// What others have written is put where the user wants it, and only what was pointed at.
    Question written(const QString &text, const QString &place) const {
        const OwnWords own(wish_.said), all(wish_.said + '\n' + wish_.pasted);
        const DeedWish::Kind kind = DeedWish::of(wish_.said);
        const auto isBy = [&](const OwnWords &words) {
            return words.tellMostOf(text) &&
                   std::ranges::all_of(WebAddress::in(text),
                                       [&](const QString &one) { return words.hold(one); });
        };
        const bool areSeveral =
            own.say("entrambi|queste|questi|tutte|tutti|all|both|dates|these|those");
        const bool isPointedAt = isBy(all) || Pointing(wish_.said).isAtTheScreen() ||
                                 (kind >= DeedWish::deed &&
                                  (own_.orderIt() || (own_.speakOf(place) && isOfKnownThing())));
        const bool isMeant = isBy(own) || (isPointedAt && !namesOtherKind(place) &&
                                           (!wish_.isAnother || areSeveral));
        return begins(!wish_.hasRead || (kind != DeedWish::none && isMeant),
                      localized("Mi segno «%1»?", "Shall I note “%1”?").arg(text));
    }
    /// "Put it in my diary", "keep her number in a note", and not "add eggs to the list"
    bool isOfKnownThing() const {
        static const QRegularExpression known(
            R"(\b(?:the|that|this|her|his|their|il|lo|la|gli|le|quel\w*|quest\w*|suo|sua)\s+(\w+))",
            QRegularExpression::CaseInsensitiveOption);
        for (const auto &match : known.globalMatch(wish_.said))
            if (!isOneOf(QStringView(match.captured(1).toLower()), V::kindsOfThings))
                return true;
        return std::ranges::any_of(own_.wishes(), &Clause::pointsBack);
    }
    /// "Put this in a note" wants nothing in the calendar.
    bool namesOtherKind(const QString &kinds) const {
        return !own_.speakOf(kinds) && std::ranges::any_of(own_.wishes(), [](const Clause &clause) {
            return std::ranges::any_of(clause.words, [](const QString &word) {
                return isOneOf(QStringView(word), V::kindsOfThings);
            });
        });
    }
    /// "It's too dark", "turn it up"
    bool isMeant(const QString &kinds) const {
        return own_.speakOf(kinds) || (!wish_.isAnother && wish_.pasted.isEmpty() &&
                                       !own_.onlyWantWords() && !namesOtherKind(kinds) &&
                                       std::ranges::any_of(own_.wishes(), [](const Clause &clause) {
                                           return clause.telling().size() < 2 ||
                                                  DeedWish::of(clause) == DeedWish::talk;
                                       }));
    }
    /// What agents do in the project, or have done
    bool endWork(const QString &project) const {
        return own_.want(Aim::end, {},
                         "agente|lavoro|modifiche|agent|changes|job|running|runs|work" +
                             (project.isEmpty() ? QString() : '|' + project)) ||
               std::ranges::any_of(own_.wishes(), [](const Clause &clause) {
                   return clause.tells(Aim::end) && isAgentNamed(clause.text);
               });
    }
    /// "Cancel the dinner", "the dinner is at nine", "Anna can't come for dinner"; "I'm fed up with
    /// dinners" changes none.
    bool want(Aim aim, const QString &name, const QString &kinds = {}) const {
        return isPointedAt(aim, name) || own_.want(aim, name, kinds);
    }
    /// "Cancel it" may be about what Vebo has just made or the user has just asked about, but for
    /// what a text is about.
    bool isPointedAt(Aim aim, const QString &name) const {
        return own_.pointBack(aim) &&
               (wish_.hasJustDone(name) ||
                (OwnWords(wish_.before).hold(name) && !Pointing(wish_.before).isAtTheScreen()));
    }
    /// Also by another name, such as "the browser"
    bool meanProgram(Aim aim, const QString &name) const {
        return std::ranges::any_of(own_.wishes(), [&](const Clause &clause) {
            return clause.mayBeFor(aim, OwnWords(name)) &&
                   (OwnWords(clause.text).hold(name) || wish_.namesProgram(name, clause.text));
        });
    }
    /// Whoever wants to know something may have an agent find it out.
    bool isTask(const QString &task) const {
        const bool isText = !own_.onlyAsk() && own_.onlyWantWords(); // "reply that I'm fine"
        return !isText && own_.hold(QString(task).remove(wish_.pasted)) && !own_.forbid(task) &&
               (!own_.onlyAsk() || OwnWords(task).onlyAsk());
    }

    const Wish &wish_;
    const OwnWords own_;
};

} // namespace

bool Wish::hasJustDone(const QString &name) const {
    const QString wanted = TextNormalizer::compact(name);
    return !wanted.isEmpty() && std::ranges::any_of(justDone, [&](const QString &done) {
        return TextNormalizer::compact(done).contains(wanted);
    });
}

void keepToOwnWords(Deed &deed, const Wish &wish) {
    if (!wish.mayBeMisled)
        return;
    const OwnWords own(wish.said + '\n' + wish.agreedTo);
    if (auto *const shown = std::get_if<deed::ShowMe>(&deed); shown && !own.cover(shown->request))
        shown->request = wish.said.trimmed();
    if (auto *const weather = std::get_if<deed::Weather>(&deed)) {
        const QString city = weather->city.value_or("");
        weather->isHome &= own.mean(city);
        if (constexpr int longestName = 3; wish.hasRead && !own.cover(city, longestName, wish.told))
            weather->city.reset();
    }
    const OwnWords said(wish.said);
    const auto keep = [&](QString &task, const QString &project) { // may also leave out a "not"
        const OwnWords all(wish.said + '\n' + wish.pasted);
        const bool wantsJob = isAgentNamed(wish.said) ||
                              DeedWish::of(wish.said) >= DeedWish::deed || said.name(project);
        if (wantsJob && !said.onlyAsk() && all.tellMostOf(QString(task).remove(project)))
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
        fact && wish.hasRead && !said.onlyAsk() && said.tellMostOf(fact->fact) &&
        !said.hold(fact->fact))
        fact->fact = wish.said.trimmed();
    if (auto *const page = std::get_if<deed::OpenURL>(&deed);
        page && page->url.toEncoded().size() > longestShown &&
        !WebAddress::isOneOf(page->url, WebAddress::in(wish.said) + wish.agreed))
        page->url = page->url.adjusted(QUrl::RemovePath | QUrl::RemoveQuery | QUrl::RemoveFragment);
}

std::optional<QString> question(const Deed &deed, const Wish &wish) {
    const auto question = std::visit(Doubts(wish), deed);
    return question && (wish.mayBeMisled || OwnWords(wish.said).forbid(*question))
               ? std::optional(visible(*question))
               : std::nullopt;
}

} // namespace vebo::Consent
