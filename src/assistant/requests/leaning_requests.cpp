#include "assistant/requests/leaning_requests.h"

#include "agents/projects/project_registry.h"
#include "assistant/deeds/deed_performer.h"
#include "assistant/requests/intent_dispatch.h"
#include "assistant/services.h"
#include "assistant/turns/brain_turns.h"
#include "base/characters.h"
#include "base/one_of.h"
#include "base/purpose.h"
#include "base/text.h"
#include "language/choice.h"
#include "language/day_phrase.h"
#include "language/deed_wish.h"
#include "language/leaning_words.h"
#include "language/rules/named_in_request.h"
#include "language/snooze.h"
#include "language/text_request.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/music_state.h"
#include "model/state/voice_state.h"

namespace vebo {

LeaningRequests::LeaningRequests(Services &services, DeedPerformer &deeds, BrainTurns &turns,
                                 IntentDispatch &dispatch)
    : services_(services)
    , deeds_(deeds)
    , turns_(turns)
    , dispatch_(dispatch)
    , question_(services.io) {}

bool LeaningRequests::take(const Request &said, Intent &intent) {
    if (onceMore(said.words()) || takeBack(said, intent) || whatPlays(said.words()))
        return true;
    if (intent == Intent(intent::Volume{{VolumeChange::Kind::unmute}}) &&
        Settings::shared().spokenReplies() == SpokenReplies::off) // the voice that they miss
        intent = intent::MuteVoice{false};
    constexpr V::Phrase both[] = {"both", "e due", "entrambe", "entrambi"};
    if (isOneOf<intent::CancelAll>(intent) && said.words().holds(both) &&
        services_.model.jobs().runningCount() != 2) // else a brain knows which
        intent = intent::Ask{.prompt = said.text()};
    if (leavesDayOpen(intent) && talkNamesDay())
        intent = intent::Ask{.prompt = said.text()};
    if (intent == Intent(intent::Weather{})) // perhaps there and then
        if (auto meant = services_.history.goOn(said.text())) {
            turns_.work(*std::move(meant));
            return true;
        }
    const ParseContext context{.projectNames =
                                   ProjectRegistry::names(services_.model.jobs().projects())};
    if (isAboutWork(said, context, intent))
        return true;
    const auto *question = std::get_if<intent::Ask>(&intent);
    return question && !question->agent && !question->project && goOn(said.text(), *question);
}

/// "Remind me at ten to stay in"
bool LeaningRequests::leavesDayOpen(const Intent &intent) const {
    if (const auto *const alarm = std::get_if<intent::Alarm>(&intent))
        return !alarm->day;
    const auto *const reminder = std::get_if<intent::AddReminder>(&intent);
    const auto due =
        reminder && reminder->due ? When::of(*reminder->due, services_.clock.now()) : std::nullopt;
    return due && due->time && !due->day;
}

/// "Your parcel comes tomorrow": a brain knows whether that day is meant.
bool LeaningRequests::talkNamesDay() const {
    constexpr auto question = History::Kind::question; // after which nothing was done
    const auto *const last = services_.history.newest({question});
    return last && services_.history.isNewest(question) &&
           DayPhrase::nameLaterDay(last->about + ". " + services_.model.voice().lastAnswer(),
                                   services_.clock.now().date());
}

/// True when that is all; else the intent says what is meant.
bool LeaningRequests::isAboutWork(const Request &said, const ParseContext &context,
                                  Intent &intent) {
    const auto project = [&] {
        const QStringList named = rules::projectsNamed(said.words(), context).meant;
        return named.size() == 1 ? std::optional(named.first()) : std::nullopt;
    };
    const auto wish = workWish(said.words(), context);
    if (wish == WorkWish::dropCommit && services_.git.stop()) {
        services_.speaker.stop();
        return true;
    }
    if (wish == WorkWish::commitWhenDone) {
        intent = intent::Git{GitCommand::commit, project()};
        return services_.git.commitWhenDone(std::get<intent::Git>(intent).project);
    }
    if (wish == WorkWish::resume && mayResume()) {
        const QList<AITarget> named = rules::agentsIn(said.text());
        intent = intent::ContinueSession{
            named.size() == 1 ? std::optional<QString>(displayName(named.first())) : std::nullopt};
    }

    const auto *question = std::get_if<intent::Ask>(&intent);
    const JobPointer last = services_.agents.board().focused();
    const bool isNext = services_.history.questionsSince(History::Kind::job) == 0;
    if (const auto told = toldToSomebody(said.text()); // "tell him to stop"
        told && question && !question->agent && last && isNext)
        intent = IntentParser::parse(displayName(last->agent) + (", " + *told), context);
    question = std::get_if<intent::Ask>(&intent);
    if (!question)
        return false;
    // Of a job only its state knows: a brain would make news up.
    const bool isWork = services_.model.jobs().runningCount() > 0 && (isNext || question->agent);
    if (asksHowWorkGoes(Request(question->prompt).words(), context, isWork)) {
        if (services_.git.tellWhatItWaitsFor())
            return true;
        const auto place = project();
        intent = place ? Intent(intent::ProjectStatus{*place}) : Intent(intent::Status{});
    }
    return false;
}

/// Whoever says something else instead has thought better of it.
void LeaningRequests::begin(const QString &words) {
    beginning_ = {words, services_.clock.uptime()};
}

QString LeaningRequests::takeBeginning() {
    const auto [words, at] = std::exchange(beginning_, {});
    return services_.clock.uptime() - at < 1min ? words : QString();
}

/// "what did you say?"
bool LeaningRequests::onceMore(const Words &said) {
    const QString last = services_.history.lastSpeech();
    if (last.isEmpty() || !asksOnceMore(said))
        return false;
    services_.announcer.speak(last, SpeechKind::answer);
    return true;
}

/// "Undo that". What Vebo asks about isn't done yet, and "go back" may be for a page.
bool LeaningRequests::takeBack(const Request &said, Intent &intent) {
    const auto *const page = std::get_if<intent::Browser>(&intent);
    const bool isForOther =
        services_.confirmations.isOpen() || (page && services_.commands.fits(*page));
    const auto wish = isForOther ? std::nullopt : wantedBack(said.words());
    if (!wish)
        return false;
    if (isForAnswer(intent)) {
        intent = intent::Cancel{};
        return false;
    }
    const bool hasDone = services_.history.last(History::Kind::deed) > 0;
    const bool isForVebo = hasDone || isOneOf<intent::Ask>(intent); // else it may stop something
    if (services_.history.meant(*wish) || (isForVebo && wish == BackWish::undo)) {
        tasks_.start(takeBack(*wish, said.text()));
        return true;
    }
    if (hasDone && *wish > BackWish::stop)
        intent = intent::Ask{.prompt = said.text()}; // and nothing older is stopped
    return false;
}

/// What is wanted of a brain isn't done yet, and "cancel that" is for what it says.
bool LeaningRequests::isForAnswer(const Intent &intent) const {
    if (!services_.history.isNewest(History::Kind::question))
        return false;
    const auto *question = services_.history.newest({History::Kind::question});
    return isOneOf<intent::Cancel, intent::Dismiss>(intent)
               ? turns_.isRunning() || services_.speaker.isSpeaking()
               : turns_.isAnswering(question->request) &&
                     DeedWish::of(question->about) != DeedWish::none;
}

QString LeaningRequests::nothingToTakeBack() {
    return localized(
        "Da quando sono acceso non è rimasto niente da annullare, e di prima non so nulla.",
        "There's nothing left to take back since I was started, and I don't know what I did "
        "before.");
}

/// One after the other: who says it twice wants two things back.
Task<> LeaningRequests::takeBack(BackWish wish, QString words) {
    services_.speaker.stop(); // it may still confirm it
    services_.matters.endQuestion();
    const TaskQueue::Place place(takingBack_);
    co_await place.first();
    const History::Meant meant = services_.history.meant(wish);
    services_.history.add({History::Kind::request, words});
    if (!meant)
        co_return services_.io.fail(nothingToTakeBack());
    if (meant.isDoubtful)
        co_return askBefore(meant, wish);
    const auto *ended =
        wish == BackWish::undo ? services_.history.endedSince(*meant.entry) : nullptr;
    if (ended)
        co_return askWhich(*meant.entry, *ended);
    co_await takeBack(meant, words);
}

Task<> LeaningRequests::takeBack(History::Meant meant, QString words) {
    if (turns_.isAnswering(meant.entry->request)) // it would do more
        turns_.stop();
    const int request = Purpose::now();
    const DeedOutcome outcome = co_await deeds_.takeBack(*meant.entry, meant.extent);
    services_.history.complete(request, {words, outcome.text, services_.clock.now(), "taken back"});
}

/// What was undone, as a deed: "Removed: the gym"
static QString toldBefore(const History::Entry &undone) {
    using enum History::Effect;
    return History::told({.kind = undone.kind,
                          .about = undone.about,
                          .effect = undone.effect == made ? removed : changed});
}

/// Nothing older goes or comes back unawares. Who says the same again wants it, too.
void LeaningRequests::askBefore(const History::Meant &meant, BackWish wish) {
    constexpr int longestTold = 200;
    const QString question =
        wish == BackWish::redo
            ? localized("Rifaccio questo: «%1»?", "Shall I do this again: “%1”?")
                  .arg(toldBefore(*meant.entry))
            : localized(
                  "L'ultima volta non ho cambiato niente. Annullo quello che ho fatto prima: "
                  "«%1»?",
                  "The last time I changed nothing. Shall I take back what I did before: “%1”?")
                  .arg(shortened(services_.history.doneWith(meant.entry).join("; "), longestTold));
    ask(question,
        [=, this, number = meant.entry->number, extent = meant.extent](const UserWords &words) {
            const bool isNo = isOneOf<intent::Deny>(words.answer);
            const bool isYes = isOneOf<intent::Approve, intent::Confirm>(words.answer) ||
                               wantedBack(Request(words.text).words()) == wish;
            if (!words.areForThis() || !(isYes || isNo))
                return OpenMatter::Reception::notMine;
            const auto *thing = services_.history.entry(number);
            if (isYes && thing)
                tasks_.start(takeBack({thing, extent}, words.text));
            else
                services_.io.speak(localized("Ok, lascio stare.", "Okay, I'll leave it."),
                                   SpeechKind::answer);
            return OpenMatter::Reception::answered;
        });
}

void LeaningRequests::ask(const QString &question, Question::Answer answer) {
    services_.model.notch().showToast({question, "questionmark.bubble.fill"}, 5s);
    question_.ask(question, std::move(answer));
}

/// The user has heard of the agent's work last, and ordered the other last.
void LeaningRequests::askWhich(const History::Entry &last, const History::Entry &ended) {
    const QList<Candidate> things{
        {QString::number(last.number), last.about},
        {QString::number(ended.number),
         ended.about + localized(" lavoro modifiche agente", " work changes agent")}};
    const QString question = localized("Quale annullo: «%1» o «%2»?", "Which one: “%1” or “%2”?")
                                 .arg(last.about, ended.about);
    ask(question, [=, this](const UserWords &words) {
        const auto chosen = chosenIn(words.text, things, services_.clock.now());
        if (!isOneOf<intent::Ask, intent::None>(words.intent) || !chosen || chosen->size() != 1)
            return OpenMatter::Reception::notMine;
        if (const auto *thing = services_.history.entry(chosen->first().toInt()))
            tasks_.start(takeBack({thing, History::Extent::request}, words.text));
        return OpenMatter::Reception::answered;
    });
}

/// "what song is this?", while the notch shows one
bool LeaningRequests::whatPlays(const Words &said) {
    const auto track = services_.model.music().nowPlaying();
    if (!track || !asksWhatPlays(said))
        return false;
    services_.io.confirm(localized("È %1.", "This is %1.").arg(track->line()), "music.note",
                         Announce::yes);
    return true;
}

/// There was work, and nothing has played since.
bool LeaningRequests::mayResume() const {
    const auto *last = services_.history.newest({History::Kind::job, History::Kind::music});
    return last ? last->kind == History::Kind::job : !services_.agents.records().jobs().isEmpty();
}

/// What rang until now, whatever else has come since it began; or what has rung before, as long as
/// nothing was done since: "what time is it?", "snooze".
bool LeaningRequests::mayPutOff() const {
    using enum History::Kind;
    const auto *const last = services_.history.newest({news, deed, job, text, files});
    return services_.turn.hasSilenced || (last && last->kind == news && services_.timers.hasRung());
}

/// "and tomorrow?", "make it ten minutes", "make it shorter", "show it again"
bool LeaningRequests::goOn(const QString &text, const intent::Ask &question) {
    if (mayPutOff())
        if (const auto pause = snoozeIn(text)) {
            dispatch_.carryOut(text, deed::ChangeTimer{int(pause->count()), true});
            return true;
        }
    const bool mayBeOther = // "bring it back"
        wantedBack(Request(text).words()) && !services_.history.isNewest(History::Kind::text);
    if (TextRequest::showsAgain(text) && !mayBeOther && services_.result.showAgain())
        return true;
    if (TextRequest::copiesMarked(text)) {
        tasks_.start(copyMarked(text, question));
        return true;
    }
    if (TextRequest::copies(text) && copyLatest())
        return true;
    if (TextRequest::reads(text) && services_.history.isNewest(History::Kind::text) &&
        !services_.result.latest().isEmpty()) {
        services_.announcer.speak(services_.result.latest(), SpeechKind::answer);
        return true;
    }
    if (auto meant = services_.history.goOn(text)) {
        turns_.work(*std::move(meant));
        return true;
    }
    if (!TextRequest::change(text))
        return false;
    tasks_.start(changeMarked(text, question));
    return true;
}

/// The last text or answer. False when there is none.
bool LeaningRequests::copyLatest() {
    const bool isAnswered = services_.history.questionsSince(History::Kind::text) > 0;
    return services_.result.copy(isAnswered ? services_.model.voice().lastAnswer()
                                            : services_.result.latest());
}

/// What is marked may also be the place of the last text.
Task<> LeaningRequests::copyMarked(QString text, intent::Ask question) {
    const auto marked = co_await services_.frontText.selection();
    const bool isCopied = marked && services_.result.isOther(*marked)
                              ? services_.result.copy(marked->text)
                              : copyLatest();
    if (!isCopied)
        dispatch_.handle(text, question);
}

/// "Make it shorter" is about what is marked, or else about what a brain has said.
Task<> LeaningRequests::changeMarked(QString text, intent::Ask question) {
    if (co_await services_.frontText.selection())
        turns_.work(services_.textTasks.selectionTask({SelectionTask::Kind::rewrite, text}));
    else
        dispatch_.handle(text, question);
}

} // namespace vebo
