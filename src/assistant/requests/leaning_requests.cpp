#include "assistant/requests/leaning_requests.h"

#include "agents/projects/project_registry.h"
#include "assistant/requests/intent_dispatch.h"
#include "assistant/services.h"
#include "assistant/turns/brain_turns.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/day_phrase.h"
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
    , turns_(turns)
    , dispatch_(dispatch)
    , takingBack_(services, deeds, turns) {}

bool LeaningRequests::take(const Request &said, Intent &intent) {
    if (onceMore(said.words()) || takingBack_.take(said, intent) || whatPlays(said.words()))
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
    const bool isOfText = // "softer", "più chiaro"
        isOneOf<intent::Brightness, intent::Volume>(intent) &&
        services_.history.isNewest(History::Kind::text);
    const auto *const call = std::get_if<intent::Ask>(&intent);
    const bool isOtherAgent = call && call->agent && call->prompt.isEmpty() && // "no, use Codex"
                              services_.history.isNewest(History::Kind::job);
    if (isOfText || isOtherAgent || intent == Intent(intent::Weather{})) // perhaps there and then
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
