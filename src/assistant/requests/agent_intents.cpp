/*
 * Turns requests about coding agents, projects and their conversations into a job for the router,
 * a question for a brain, or a change of focus. An Ask may first wait while the router looks
 * around, is then read again with the projects known by that time, and ends in `route`, which
 * fills in the hints step by step until it can hand out a job or must ask a brain. ContinueSession
 * tries one source of unfinished work after another and stops at the first that fits, so the order
 * of its checks decides what "continue" means. A new chat with a CLI agent only leaves a mark in
 * `newSession_`, which `hintsFor` uses up later.
 */
#include "assistant/requests/agent_intents.h"

#include "agents/projects/project_registry.h"
#include "assistant/jobs/agent_router.h"
#include "assistant/services.h"
#include "assistant/turns/brain_turns.h"
#include "base/text.h"
#include "language/agent_names.h"
#include "language/coding_signal.h"
#include "language/free_words.h"
#include "language/leaning_words.h"
#include "language/rules/named_in_request.h"
#include "language/vocabulary/agents.h"
#include "language/words_of_text.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"
#include "model/state/music_state.h"
#include "model/state/voice_state.h"

namespace vebo {

AgentIntents::AgentIntents(Services &services, AgentRouter &router, BrainTurns &turns)
    : services_(services)
    , router_(router)
    , turns_(turns)
    , question_(services.io) {}

void AgentIntents::handle(const intent::Ask &ask, const QString &text) {
    // A name without a task: `callAgent` asks for the task, and the answer comes back to this
    // method as the prompt.
    if (ask.agent && ask.prompt.isEmpty())
        return callAgent(ask);
    // Holds only for a bare "continue", since a ContinueSession that carries a prompt differs from
    // the empty one. The agent's name is passed on as the prompt, where the other `handle` finds
    // it with `namesAlone` and so sees no task in it.
    if (ask.agent && !ask.newSession &&
        IntentParser::parse(ask.prompt) == Intent(intent::ContinueSession{}))
        return handle(intent::ContinueSession{displayName(*ask.agent)}, text);
    // Taken before looking around, so that the callback keeps the turn and the pasted text this
    // request came with, even if another turn has begun by then.
    const RouteHints said{.pasted = services_.turn.pasted, .turn = services_.turn.turn};
    if (!ask.agent && !ask.project)
        return route(ask, text, said);
    // `[=]` copies `ask` and `text` themselves although they are references here, so the callback
    // may run after the caller's objects are gone.
    router_.lookAround(ask.agent, [=, this] {
        const Intent again = readAgain(text);
        const auto *order = std::get_if<intent::Ask>(&again);
        // The second reading counts only if it names the same agent and a different project. If it
        // found "blog" where the first found no project, it is taken; if it is no Ask at all, or
        // has another agent, the first reading stands.
        const bool isOther = order && order->agent == ask.agent && order->project != ask.project;
        route(isOther ? *order : ask, text, said);
    });
}

/// The projects that were known at first may not have held the one that is named.
Intent AgentIntents::readAgain(const QString &text) const {
    return IntentParser::parse(
        text, {.projectNames = ProjectRegistry::names(services_.model.jobs().projects())});
}

// Decides between a brain and an agent. The steps build on each other: `coderMeant` needs the
// project and utterance that "do the same" may have changed, and `addsToWork` needs the agent that
// `coderMeant` may have replaced.
void AgentIntents::route(const intent::Ask &ask, const QString &text, const RouteHints &said) {
    const Request task(ask.prompt);
    const QStringList places = router_.projectsIn(text).meant;
    const bool hasPlace = ask.project || !places.isEmpty();
    // With a place named, the last answer is left out, and the request is weighed by its own
    // words.
    const QString talk = hasPlace ? QString() : services_.model.voice().lastAnswer();
    // An agent that is at work, or a job spoken of last, rules this out: "that" then belongs to
    // the work and not to the talk. A question must also have been noted within `aWhile`.
    const bool isOfTalk = // "let Claude do that", once a brain has said what
        ask.agent && FreeWords::goOnFrom(task.words(), talk) && !worksNext() &&
        !services_.agents.isAtWork(*ask.agent) &&
        services_.history.newest({History::Kind::question}, History::aWhile);
    const bool hasBrain = services_.brains.local.isReady() || services_.brains.upper.isAvailable();
    // One place goes on to the hints below, two or more need a brain to divide them. "Every
    // project" goes to a brain even when neither is ready, the other two cases only when one is.
    if ((hasBrain && (isOfTalk || places.size() > 1)) ||
        task.words().holds(V::everyProject)) // a brain shares them out
        return turns_.think(text, {.utterance = text, .turn = said.turn});
    // Not before the brain has had its chance above: `hintsFor` may use up `newSession_`, and that
    // return would lose the mark.
    RouteHints hints = hintsFor(ask, said);
    // "The same for the shop" repeats the prompt of the job in focus. Exactly one named place
    // replaces the project; with none or several the hint stays as it was.
    if (const JobPointer last = services_.agents.board().focused();
        last && ask.agent && workWish(task.words(), {}) == WorkWish::doTheSame) {
        hints.project = places.size() == 1 ? std::optional(places.first()) : hints.project;
        hints.utterance = last->prompt;
    }
    if (const auto coder = coderMeant(hints, text))
        hints.agent = coder;
    hints.resumeLatest = hints.agent && addsToWork(*hints.agent, hints, text);
    if (!hints.agent && hints.project) // whoever works there
        hints.resumeLatest = true;
    // IntentDispatch leaves an Ask out of the history, so it is noted here once it is sure to
    // become a job.
    if (hints.agent || hints.project) {
        services_.history.add({History::Kind::request, text});
        router_.handOut(deed::Delegate{}, hints, Announce::yes);
        return;
    }
    hints.utterance = text; // with "please", which makes a wish of "the lamp"
    turns_.think(text, hints);
}

/// The user has said only the agent's name: the task comes next.
void AgentIntents::callAgent(const intent::Ask &ask) {
    // The answer becomes a new Ask with the agent, project and session wish of the first. Its text
    // is the task alone, so places are then looked for in the answer only.
    askForTask(localized("Dimmi pure.", "Go ahead."), [this, ask](const QString &task) {
        handle(intent::Ask{ask.agent, task, ask.project, ask.newSession}, task);
    });
    services_.model.notch().showToast({displayName(*ask.agent) + QString("…"), "ellipsis"}, 1800ms);
}

/// Whatever Vebo does itself isn't for the agent, and neither is what names another one.
void AgentIntents::askForTask(const QString &line, std::function<void(const QString &task)> start) {
    // `start` is captured by value because it is called when the answer comes, after this method
    // has returned. Words read as Continue, Write or Summarize count as a task too, as they can
    // just as well be said to an agent; an Ask does so only while it names no agent.
    question_.ask(line, [start](const UserWords &words) {
        const auto *request = std::get_if<intent::Ask>(&words.intent);
        const bool isTask =
            request
                ? !request->agent
                : isOneOf<intent::ContinueSession, intent::Write, intent::Summarize>(words.intent);
        if (!words.areForThis() || !isTask)
            return OpenMatter::Reception::notMine;
        start(words.text);
        return OpenMatter::Reception::answered;
    });
}

RouteHints AgentIntents::hintsFor(const intent::Ask &ask, RouteHints said) {
    RouteHints hints{.agent = ask.agent,
                     .project = ask.project,
                     .newSession = ask.newSession,
                     .utterance = ask.prompt,
                     .pasted = said.pasted,
                     .turn = said.turn};
    // The mark left by NewChat is good for one request. After a new chat with one agent, a request
    // to another leaves the mark alone, while one to the same agent, or to none by name, clears it
    // and starts afresh. A request that wants a new session anyway doesn't touch it.
    if (!hints.newSession && newSession_ && (!ask.agent || ask.agent == newSession_)) {
        newSession_.reset();
        hints.newSession = true;
    }
    return hints;
}

/// Whom "him" means: the agent spoken of last.
std::optional<AITarget> AgentIntents::worksNext() const {
    // A single question noted since the last job is enough to end this, even while that job is
    // still in focus.
    const JobPointer job = services_.agents.board().focused();
    const bool isNext = services_.history.questionsSince(History::Kind::job) == 0;
    return job && isNext ? std::optional(job->agent) : std::nullopt;
}

/// "Tell Claude to use tabs" is about the work that goes on, or about what has just been done: it
/// is said to somebody, or names no thing of its own.
bool AgentIntents::addsToWork(AITarget agent, const RouteHints &hints, const QString &text) const {
    if (!isCLI(agent) || hints.newSession)
        return false;
    constexpr V::Phrase also[] = {"anche", "pure", "inoltre", "also", "too"};
    // The whole text is needed for "tell Claude to…", whose verb may be missing from the prompt.
    // The task is read from the hints, since "do the same" may have put an earlier prompt there.
    const Request request(text), task(hints.utterance);
    const QStringList places = services_.agents.placesToGoOn(agent);
    const auto [meant, possible] = router_.projectsIn(text);
    const auto isOfWork = [&](const QString &project) { return places.contains(project); };
    // Without a named project `all_of` holds by itself. One named project where the agent has
    // nothing to go on with makes this new work, even if the others fit.
    return !places.isEmpty() && (worksNext() || services_.agents.isAtWork(agent)) &&
           std::ranges::all_of(meant, isOfWork) &&
           (request.wish().prefix(V::tellVerbs) || toldToSomebody(text) ||
            task.words().containsAnyOf(also) ||
            (meant.isEmpty() && possible.isEmpty() &&
             !task.words().containsAnyOf(V::beforeThings)));
}

/// Many call Claude Code just "Claude". Where there is no application of that name, a coding task
/// shows whom they mean, and so does work that goes on.
std::optional<AITarget> AgentIntents::coderMeant(const RouteHints &hints,
                                                 const QString &text) const {
    const QSet<AITarget> installed = services_.agents.installed();
    // Nothing to replace: no agent is named, it is a coding agent already, or the application of
    // that name exists and may be meant itself.
    if (!hints.agent || isCLI(*hints.agent) || installed.contains(*hints.agent))
        return std::nullopt;
    const auto coder = agentOfProgram(enumName(*hints.agent));
    // The coding agent must be installed, and then one sign is enough: a project, work going on,
    // words that do more than ask, or talk of code. Without a sign the hints keep the agent that
    // was named.
    const bool isMeant =
        coder && installed.contains(*coder) &&
        (hints.project || services_.agents.isAtWork(*coder) ||
         !WordsOfText(hints.utterance).onlyAsk() || CodingSignal::isCoding(hints.utterance) ||
         !router_.projectsIn(text).meant.isEmpty());
    return isMeant ? coder : std::nullopt;
}

// Like `coderMeant`, but asks for no sign, since to continue is to speak of work already. It
// doesn't matter here whether an application of that name is installed. Without the coding agent
// the called one is returned unchanged.
AITarget AgentIntents::workerCalled(AITarget agent) const {
    const auto coder = agentOfProgram(enumName(agent));
    return coder && services_.agents.installed().contains(*coder) ? *coder : agent;
}

void AgentIntents::handle(const intent::SwitchSession &change, const QString &text) {
    router_.lookAround(change.agent, [=, this] {
        const Intent again = readAgain(text);
        const auto *other = std::get_if<intent::SwitchSession>(&again);
        // A second reading that is no SwitchSession leaves the first one in force.
        switchTo(other ? *other : change);
    });
}

void AgentIntents::switchTo(const intent::SwitchSession &change) {
    const auto project = findProject(change.project);
    // `findProject` has told the user already, so nothing is said here.
    if (!project)
        return;
    // The brains and the jobs state each hold a focus of their own and are set together. Both get
    // the name of the project found, not the words that were spoken.
    services_.brains.focus(project->name, change.agent);
    services_.model.jobs().setFocusProject(project->name);
    say(localized("Ok, lavoriamo su %1.", "Okay, working on %1.").arg(project->name), "scope");
}

std::optional<Project> AgentIntents::findProject(const QString &spoken) {
    const auto project = ProjectRegistry::find(spoken, services_.model.jobs().projects());
    if (!project) {
        const QString line = localized("Non trovo «%1»", "Can't find “%1”").arg(spoken);
        services_.announcer.earcon("Basso");
        services_.model.notch().showError(line, "xmark", 2600ms);
        services_.announcer.speak(line, SpeechKind::localConfirmation);
    } else {
        // Merely being looked up counts as a mention on the board.
        services_.agents.board().mention(*project);
    }
    return project;
}

void AgentIntents::focusProject(const QString &name) {
    services_.brains.focus(name);
    services_.model.jobs().setFocusProject(name);
    // The focus is set by name in any case; the board needs the project itself and so hears only
    // of one the registry knows.
    if (const auto project = ProjectRegistry::find(name, services_.model.jobs().projects()))
        services_.agents.board().mention(*project);
    services_.model.notch().showToast({"Focus: " + name, "scope"}, 1800ms);
}

// Goes from the most specific to the most general: paused music, the talk, a job just cancelled,
// interrupted work, a named agent, a named place, and at last the first project that has a
// session.
void AgentIntents::handle(const intent::ContinueSession &request, const QString &text) {
    using Kind = History::Kind;
    const bool isInConversation = services_.brains.upper.isInConversation();
    const auto *newest = services_.history.newest({Kind::question, Kind::job, Kind::music});
    const auto song = services_.model.music().nowPlaying();
    // Only a bare "continue" presses play, and only when music is the newest of the three kinds
    // and the song is paused. A job or question noted after it takes the word for itself.
    if (!request.prompt && newest && newest->kind == Kind::music && song && !song->playing)
        return tasks_.start(services_.musicControls.press(MediaKey::play));
    const bool isOffered = !services_.agents.sessions().interruptedProjects().isEmpty();
    // Interrupted projects come before the conversation: while some are there, the talk doesn't
    // take the word.
    if (!request.prompt && services_.turn.isInTalk && isInConversation && !isOffered)
        return turns_.think(text, {.utterance = text, .turn = services_.turn.turn});
    const Request what(request.prompt.value_or(QString()));
    const auto names = rules::namesAlone(
        what.words(), {.projectNames = ProjectRegistry::names(services_.model.jobs().projects())});
    // A prompt made of names alone says where or with whom, not what to do. "Continue with Codex"
    // thus has an agent but no task, and the utterance becomes a plain "continue".
    const bool hasTask = request.prompt && !names;
    RouteHints hints{.resumeLatest = true,
                     .utterance = hasTask ? text : localized("continua", "continue"),
                     .turn = services_.turn.turn};
    // Captures `hints` by reference, so that the project and agent filled in further down still
    // count when it is called.
    const auto goOn = [&] { tasks_.start(router_.delegate({}, hints, Announce::yes)); };
    const auto [meant, possible] = router_.projectsIn(text);
    const QStringList places = meant.isEmpty() ? possible : meant; // "get the blog going again"
    const bool isPlaceNamed = !places.isEmpty();
    // Several places stay out of the hints, which hold one project; `continueInterrupted` gets the
    // whole list.
    if (places.size() == 1)
        hints.project = places.first();
    const auto begun = rules::targetMatch(what.words()); // "with Codex and add tests"
    auto agent = names ? names->agent : begun ? std::optional(begun->agent) : std::nullopt;
    agent = agent.transform([this](AITarget called) { return workerCalled(called); });
    const JobPointer job = services_.agents.board().focused();
    // Only when neither a place nor a prompt is given. If no session can be made of the cancelled
    // job, the search goes on below.
    if (job && job->cancelled && !isPlaceNamed && !request.prompt)
        if (const auto stopped = ResumableSession::of(*job))
            return services_.agents.continueSession(
                *stopped, stopped->task.isEmpty() ? hints.utterance : stopped->task);
    // A true result means that the work has been taken up and nothing else may start.
    if (!hasTask && services_.agents.continueInterrupted(places, agent, hints.utterance))
        return;
    if (agent)
        return continueWith(*agent, hints, hasTask);
    if (isPlaceNamed || isOffered)
        return goOn();
    if (const auto session = services_.agents.sessionMeant())
        return services_.agents.continueSession(*session, hints.utterance);
    // A focus agent that is no CLI may stay in the hints for now, because the last step overwrites
    // it.
    hints.agent = services_.brains.memory().focusAgent;
    if (hints.agent && isCLI(*hints.agent))
        return goOn();
    if (request.prompt || isInConversation)
        return turns_.think(text, {.utterance = text, .turn = services_.turn.turn});
    const QList<Project> &projects = services_.model.jobs().projects();
    // The first project with any session, in the order of the list. The search skips empty ones,
    // so `first()` below has a session to return.
    const auto last =
        std::ranges::find_if_not(projects, &QList<SessionSummary>::isEmpty, &Project::sessions);
    if (last == projects.end())
        return services_.announcer.speak(
            localized("Non c'è niente da continuare.", "There's nothing to continue."),
            SpeechKind::answer);
    hints.agent = last->sessions.first().target;
    hints.project = last->name;
    goOn();
}

/// In its own conversation, or else it takes over what another one has done last.
void AgentIntents::continueWith(AITarget agent, RouteHints hints, bool hasTask) {
    // `hints` is a copy, so it can be changed freely here. A project named by the user goes before
    // the one usual for the agent.
    const auto place = hints.project ? hints.project : services_.agents.usualProject(agent);
    const auto project =
        ProjectRegistry::find(place.value_or(QString()), services_.model.jobs().projects());
    const bool hasWorked = project && services_.agents.sessions().find(agent, project->path);
    // Jobs whose prompt was itself a "continue" are passed over, as they would tell another agent
    // nothing about the work.
    const auto isTask = [&](const JobPointer &job) {
        return (!project || JobBoard::Topic{{}, project->path}.holds(*job)) &&
               !isOneOf<intent::ContinueSession>(IntentParser::parse(job->prompt));
    };
    const QList<JobPointer> &jobs = services_.agents.manager().jobs();
    const auto last = std::find_if(jobs.rbegin(), jobs.rend(), isTask);
    // If Codex is to continue where only another agent has worked, there is no conversation of its
    // own to resume: it starts one with the prompt of the last real job. With a task given, or a
    // session found, the hints stay as they came.
    if (!hasWorked && !hasTask && last != jobs.rend()) {
        hints.resumeLatest = false;
        hints.utterance = (*last)->prompt;
    }
    hints.agent = agent;
    tasks_.start(router_.delegate({}, hints, Announce::yes));
}

void AgentIntents::handle(const intent::NewChat &request) {
    // The agent named, else that of the current run, else the default from the settings.
    const AITarget agent = request.agent                  ? *request.agent
                           : services_.model.jobs().run() ? services_.model.jobs().run()->target()
                                                          : Settings::shared().defaultTarget();
    // For a CLI agent nothing starts yet: the mark waits for the next request. Other agents get
    // their new chat at once.
    if (isCLI(agent))
        newSession_ = agent;
    else
        services_.agents.startNewChat(agent);
    say(localized("Ok, nuova conversazione con %1.", "Okay, new conversation with %1.")
            .arg(displayName(agent)),
        "plus.bubble.fill");
}

void AgentIntents::say(const QString &text, const QString &symbol) {
    services_.model.notch().showToast({text, symbol}, 1800ms);
    services_.announcer.speak(text, SpeechKind::routing);
}

} // namespace vebo
