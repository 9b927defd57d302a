/*
 * Turns a request for a coding agent into a running job, a question to the user or a message on
 * what is missing. A request first waits for a look at the installed agents; then the project and
 * the agent are settled, the validator makes a route of them, and follow() submits it. What the
 * user has said travels in the hints, which are filled in step by step and outweigh most of what a
 * brain proposed. An answer to a question runs through the same path again with fuller hints. Each
 * job started leaves a continuation in the history, so that "try again" or a correction can start
 * it anew.
 */
#include "assistant/jobs/agent_router.h"

#include <QDir>

#include "agents/approvals/approvals.h"
#include "agents/projects/project_registry.h"
#include "agents/projects/workspace_scanner.h"
#include "assistant/jobs/coding_jobs.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/turn_state.h"
#include "base/enumeration.h"
#include "base/fenced_text.h"
#include "language/agent_names.h"
#include "language/coding_signal.h"
#include "language/leaning_words.h"
#include "language/screen_request.h"
#include "language/text_language.h"
#include "language/vocabulary/small_words.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"
#include "skills/text/text_skill.h"

namespace vebo {

AgentRouter::AgentRouter(SkillIO &io, TurnState &turn, Announcer &announcer, CodingJobs &agents,
                         TextSkill &text)
    : model_(io.model())
    , history_(io.history())
    , turn_(turn)
    , announcer_(announcer)
    , agents_(agents)
    , text_(text)
    , question_(io) {}

/// While it was to wait
static DeedOutcome stopped() {
    // Refused and not failed: the user stopped it, so nothing went wrong.
    return {.text = "stopped", .kind = DeedOutcome::Kind::refused};
}

// The count of stops is compared across the wait. If it was 3 before and stop() has made it 4
// meanwhile, nothing is handed out. The arguments are taken by value because they must outlast the
// wait.
Task<DeedOutcome> AgentRouter::delegate(deed::Delegate work, RouteHints hints, Announce announce) {
    const int stops = stops_;
    const auto wanted = DecisionValidator::agent(work.agent);
    co_await agents_.lookAround(hints.agent ? hints.agent : wanted);
    co_return stops == stops_ ? handOut(work, hints, announce) : stopped();
}

Task<DeedOutcome> AgentRouter::orchestrate(deed::Orchestrate plan, RouteHints hints,
                                           Announce announce) {
    // Same guard as in delegate(): a stop during the look keeps the whole plan from starting.
    const int stops = stops_;
    std::optional<AITarget> unknown; // the look for one finds all
    // Keeps an agent that the plan names but that isn't known to be installed. If there is none,
    // the look is asked for no agent in particular.
    for (const deed::Orchestrate::Task &task : plan.tasks)
        if (const auto named = agentOfProgram(task.agent);
            named && !agents_.installed().contains(*named))
            unknown = named;
    co_await agents_.lookAround(unknown);
    co_return stops == stops_ ? agents_.orchestrate(plan, hints, announce) : stopped();
}

// Returns without waiting; `next` is called from a task that stop() ends together with the others
// in preparing_.
void AgentRouter::lookAround(const std::optional<AITarget> &agent, std::function<void()> next) {
    preparing_.start(lookThen(agent, std::move(next)));
}

Task<> AgentRouter::lookThen(std::optional<AITarget> agent, std::function<void()> next) {
    // The place is held until the coroutine ends, so also while next() runs. Thus a quick look
    // can't let a later order overtake an earlier one.
    const TaskQueue::Place place(orders_);
    co_await place.first();
    co_await agents_.lookAround(agent);
    next();
}

// The steps are in order of priority, and the first that settles the matter returns: an answer to
// a waiting agent, a question about the project, an interrupted job to go on with, and only then a
// new route.
DeedOutcome AgentRouter::handOut(const deed::Delegate &work, RouteHints hints, Announce announce) {
    const auto wanted = DecisionValidator::agent(work.agent);
    // When going on with the latest job, only an agent from the hints counts; the one a brain put
    // into `work` is left out.
    const auto asker = hints.resumeLatest ? hints.agent : wanted;
    const QString place = hints.project.value_or(work.project);
    // A request for a new session is never taken as an answer to an agent. Otherwise the task is
    // offered as one, or the user's own words if there is no task.
    if (asker && work.session != "new" &&
        agents_.approvals().answer({asker, place.isEmpty() ? std::nullopt : std::optional(place)},
                                   work.task.isEmpty() ? hints.utterance : work.task))
        return DeedOutcome{localized("Risposta inviata.", "Answer sent.")};
    const bool mayBeForProject = !wanted || isCLI(*wanted) || !work.project.isEmpty();
    // settleProject() writes a single match into the hints. Several lead to a question; none falls
    // through, and the route below shows whether a project is needed at all.
    if (mayBeForProject)
        if (const QStringList places = settleProject(hints, work.project); places.size() > 1)
            return ask(localized("In quale progetto: %1?", "In which project: %1?")
                           .arg(enumeration(places, userLanguage(), {" o ", " or "})),
                       work, hints, places);
    // Only without a named agent, as the interrupted job already has its own.
    if (hints.resumeLatest && !hints.agent && hints.project &&
        agents_.continueInterrupted({*hints.project}, {}, hints.utterance))
        return DeedOutcome{localized("Avviato: ", "Started: ") + *hints.project};
    // May still find nothing; agentFor() then chooses.
    if (hints.resumeLatest && !hints.agent)
        hints.agent = lastAgentIn(hints.project.value_or(QString()));
    const deed::Delegate decision{.agent = agentFor(work, hints),
                                  .project = hints.project.value_or(work.project),
                                  .session = work.session};
    // Copied before the utterance is replaced, so that a question keeps the user's full words.
    // With the words "in shop" and the task "fix the login", the route is made from the task,
    // while `said` still holds "in shop".
    const RouteHints said = hints;
    if (!work.task.isEmpty()) // the last words may only have named the project
        hints.utterance = work.task;
    const Route route = routeFor(decision, hints);
    // Comes before the question, since asking "which project?" is of no use if there is none to
    // name.
    if (const QString missing = whyNoProject(route, hints.utterance, decision.project);
        !missing.isEmpty())
        return tell(missing);
    if (const auto *unclear = std::get_if<ClarifyRoute>(&route))
        return ask(unclear->question, work, said);
    return follow(route, hints, announce);
}

// Gives false if the words are not for a coding agent. The checks on the words come before the
// look, so that other requests don't have to wait for it.
Task<bool> AgentRouter::takeCoding(RouteHints hints) {
    if (!hints.ownWord.isEmpty() || !CodingSignal::isCoding(hints.utterance))
        co_return false;
    co_await agents_.lookAround({});
    // Can only be judged after the look, which may have found agents.
    if (std::ranges::none_of(agents_.installed(), isCLI))
        co_return false;
    const QList<AITarget> named = rules::agentsIn(hints.utterance); // "with Codex"
    const auto coder = std::ranges::find_if(named, isCLI);
    // The outcome is dropped: true means that the words are dealt with, even if handOut() only
    // asked something back.
    handOut({.agent = enumName(coder == named.end() ? firstCodingAgent : *coder)}, hints,
            Announce::yes);
    co_return true;
}

// Ends the tasks started here. The count is for delegate() and orchestrate() calls that someone
// else awaits, which preparing_ doesn't hold.
void AgentRouter::stop() {
    preparing_.stop();
    ++stops_;
}

/// Brains always name one. Unless the user has named it, too, the one that they prefer counts.
QString AgentRouter::agentFor(const deed::Delegate &work, const RouteHints &hints) const {
    const auto wanted = DecisionValidator::agent(work.agent);
    const AITarget preferred = Settings::shared().defaultTarget();
    // A brain that continues a session has picked the agent of that session, so its choice stands.
    const bool isChosen = work.session == "continue" ||
                          (wanted && rules::agentsIn(hints.utterance).contains(*wanted));
    // Also keeps a brain's choice of the other sort. If the preferred agent is a CLI and the brain
    // names a different CLI unasked, the preferred one is taken; if it names one that is no CLI,
    // that one stays.
    return wanted && (isChosen || isCLI(*wanted) != isCLI(preferred)) ? work.agent
                                                                      : enumName(preferred);
}

/// What the user has named decides, else a brain. Gives several where neither is clear.
QStringList AgentRouter::settleProject(RouteHints &hints, QString decided) const {
    // Nothing to settle: the project is known, or the agent is no CLI and needs none.
    if (hints.project || (hints.agent && !isCLI(*hints.agent)))
        return {};
    const auto [meant, possible] = projectsIn(hints.utterance);
    const auto usual = agents_.usualProject(hints.agent);
    QStringList names = meant;
    // "Go on" without a project: the places with something to go on with are the candidates. The
    // usual project decides among them only if an agent is named.
    if (names.isEmpty() && hints.resumeLatest) {
        names = agents_.placesToGoOn(hints.agent);
        if (hints.agent && usual && names.contains(*usual))
            names = {*usual};
    }
    const auto proposed = ProjectRegistry::find(decided, model_.jobs().projects());
    // The brain's project may pick among the candidates but not overrule them. If the user named
    // shop and the brain says blog, shop stays.
    if (proposed && (names.isEmpty() || names.contains(proposed->name))) {
        names = {proposed->name};
    } else if (names.isEmpty() && !possible.isEmpty()) {
        // Names that only may be meant are weighed against the usual project. With shop and blog
        // possible and blog usual, blog is taken; with only shop possible, both are returned, and
        // the user is asked.
        names = possible;
        if (usual)
            names =
                possible.contains(*usual) ? QStringList(*usual) : possible + QStringList(*usual);
    }
    if (names.size() == 1)
        hints.project = names.first();
    return names;
}

// The callback holds copies of the work, hints and places, since the answer comes long after this
// call has returned. Empty `places` means that "all of them" can't be an answer.
DeedOutcome AgentRouter::ask(const QString &question, const deed::Delegate &work,
                             const RouteHints &hints, const QStringList &places) {
    model_.notch().showToast({question, "questionmark.bubble.fill"}, 5s);
    question_.ask(question, [=, this](const UserWords &words) {
        return takeAnswer(words, work, hints, places);
    });
    return {.text = "not started: the user was asked “" + question + "”",
            .kind = DeedOutcome::Kind::askedBack};
}

/// The names of a project and an agent complete the job; a request with a task of its own is a new
/// one.
OpenMatter::Reception AgentRouter::takeAnswer(const UserWords &words, const deed::Delegate &work,
                                              RouteHints hints, const QStringList &places) {
    const ParseContext context{.projectNames = ProjectRegistry::names(model_.jobs().projects())};
    const Request said(words.text);
    const bool isOrder = !isOneOf<intent::None, intent::Ask>(words.intent); // "stop" is no "shop"
    // "All" starts one job for each place offered. delegate() takes the hints by value, so
    // changing the project in the next round doesn't touch a job already started.
    if (words.areForThis() && meansAll(said.words()) && !places.isEmpty()) {
        for (const QString &place : places) {
            hints.project = place;
            preparing_.start(delegate(work, hints, Announce::yes));
        }
        return OpenMatter::Reception::answered;
    }
    // The looser reading of names is used only if the words are meant for this question and are no
    // command.
    const auto names = rules::namesAlone(
        said.words(), context, words.areForThis() && !isOrder ? rules::unclear : rules::clear);
    if (!names)
        return OpenMatter::Reception::notMine;
    // Added and not replaced, because the first words hold the task: "fix the login" answered with
    // "shop" becomes "fix the login — shop".
    hints.utterance += " — " + words.text;
    if (names->agent)
        hints.agent = names->agent;
    if (names->project)
        hints.project = names->project;
    // Starts again from the look, so a second question may follow if something else is still
    // unclear.
    preparing_.start(delegate(work, hints, Announce::yes));
    return OpenMatter::Reception::answered;
}

Route AgentRouter::routeFor(const deed::Delegate &decision, const RouteHints &hints) const {
    Route route = DecisionValidator::validate(decision, hints, validationContext(hints));
    auto *job = std::get_if<DelegateRoute>(&route);
    if (!job)
        return route;
    // A wish to resume the latest goes before everything; a brain's "continue" gives way if the
    // hints ask for a new session.
    const bool goesOn = hints.resumeLatest || (decision.session == "continue" && !hints.newSession);
    // Without a stored session for this agent and project, the job simply keeps the route as
    // validated.
    if (job->project && goesOn)
        if (const auto last = agents_.sessions().find(job->agent, job->project->path))
            job->resumeSessionID = last;
    if (hints.resumeLatest && job->resumeSessionID)
        job->speech = CodingJobs::tellsToContinue(job->agent, *job->project);
    // The validator may have taken another agent than the one in the hints. This has to come after
    // the speech is set above, which would overwrite the sentence put in front.
    if (hints.agent && job->agent != hints.agent)
        job->speech.prepend(localized("%1 non è installato. ", "%1 isn't installed. ")
                                .arg(displayName(*hints.agent)));
    return route;
}

std::optional<AITarget> AgentRouter::lastAgentIn(const QString &name) const {
    const auto project = ProjectRegistry::find(name, model_.jobs().projects());
    if (!project)
        return std::nullopt;
    const auto last = agents_.sessions().lastAgentIn(project->path);
    // The session store goes first, then the first session listed for the project. With neither,
    // the result is empty.
    return last || project->sessions.isEmpty() ? last
                                               : std::optional(project->sessions.first().target);
}

/// Empty where a question is enough, or none is needed.
QString AgentRouter::whyNoProject(const Route &route, const QString &request,
                                  const QString &named) const {
    const auto *question = std::get_if<ClarifyRoute>(&route);
    const bool isMissing = question && question->asksForProject;
    // A project was named and the route doesn't ask for one, so nothing is missing.
    if (!named.isEmpty() && !isMissing)
        return {};
    const QStringList roots = WorkspaceScanner::defaultRoots();
    const QStringList folders = WorkspaceScanner::plainFolders(roots);
    const auto [meant, possible] = rules::projectsNamed(
        Request(named.isEmpty() ? request : named).words(), {.projectNames = folders});
    // Vague matches count only if the route lacks a project. Otherwise a job that is fine without
    // one could be turned down for a word that merely resembles a folder.
    for (const QString &name : isMissing ? meant + possible : meant)
        if (folders.contains(name))
            return localized(
                       "La cartella %1 non è ancora un progetto: le manca git. Esegui «git init» "
                       "lì dentro, poi chiedimelo di nuovo.",
                       "The folder %1 is no project yet: it has no git. Run “git init” in it, "
                       "then ask me again.")
                .arg(name);
    // Only if no project is known at all; else the question of the route is enough. Roots under
    // the home folder are shortened to "~/".
    return isMissing && model_.jobs().projects().isEmpty()
               ? localized("Non trovo nessun progetto. Li cerco nella cartella %1.",
                           "I can't find any project. I look for them in the folder %1.")
                     .arg(roots.join(", ").replace(QDir::homePath() + '/', "~/"))
               : QString();
}

// Unlike ask(), leaves no question open: the user has to change something first and then make the
// request again.
DeedOutcome AgentRouter::tell(const QString &whatIsMissing) {
    model_.notch().showToast({whatIsMissing, "questionmark.bubble.fill"}, 6s);
    announcer_.speak(whatIsMissing, SpeechKind::answer);
    return DeedOutcome::failed(whatIsMissing, DeedOutcome::Kind::notFound);
}

DeedOutcome AgentRouter::follow(const Route &route, const RouteHints &hints, Announce announce) {
    const auto *job = std::get_if<DelegateRoute>(&route);
    // Checked before anything is recorded, so a job that can't run leaves no entry in the history.
    if (job && agents_.isMissing(job->agent))
        return tell(localized("%1 non è installato su questo computer.",
                              "%1 isn't installed on this computer.")
                        .arg(displayName(job->agent)) +
                    localized(" Quando lo installi, chiedimelo di nuovo.",
                              " Once you have installed it, ask me again."));
    if (job) {
        turn_.isInTalk = false;
        history_.add({.kind = History::Kind::job,
                      .about = CodingJobs::describe(*job),
                      .goOn = tryingAgain(*job, hints)});
        // Reading the screen takes a wait, so that job is submitted later from a task, while the
        // outcome below is returned at once.
        if (isCLI(job->agent) && ScreenRequest::isAboutTheScreen(hints.utterance))
            preparing_.start(submitWithScreen(*job, hints, announce));
        else
            agents_.submit(*job, hints, announce);
        return {localized("Avviato: ", "Started: ") + CodingJobs::describe(*job)};
    }
    // handOut() asks its questions before it gets here, so this serves start() with an agent. The
    // work is empty, as the task is in the hints' utterance.
    return ask(std::get<ClarifyRoute>(route).question, {}, hints);
}

/// "Try again", once it has ended; "no, I meant in shop"
History::GoOn AgentRouter::tryingAgain(const DelegateRoute &job, const RouteHints &hints) {
    // A move is tried first, as it is allowed while the job still runs; trying again is not. An
    // empty result leaves the words to others.
    return [=, this](const QString &words) -> std::optional<Task<>> {
        if (auto moved = moveTo(words, job, hints))
            return moved;
        const JobPointer running = agents_.board().newestActive();
        // An active job of another agent, if it is the newest, also counts as this one having
        // ended.
        const bool hasEnded = !running || running->agent != job.agent;
        if (!hasEnded || !asksToTryAgain(Request(words).words()))
            return std::nullopt;
        return start(job, hints);
    };
}

/// "No, I meant in shop", "sorry, with Codex"; after "and in shop" the first one goes on.
std::optional<Task<>> AgentRouter::moveTo(const QString &words, const DelegateRoute &job,
                                          RouteHints hints) {
    constexpr V::Phrase correcting[] = {"no",    "anzi", "scusa",   "volevo dire", "intendevo",
                                        "sorry", "wait", "i meant", "i mean",      "actually"};
    const Request said(words);
    const QStringList projects = projectsIn(words).meant;
    // What is left without the joining and correcting words. If nothing was taken away, the words
    // are no continuation of this job but a request of their own.
    const Words place = said.wish(V::joined(V::joints, correcting));
    const auto names = rules::namesAlone(place, {.projectNames = projects});
    const bool isInstead = said.words().holds(correcting);
    // A new project is enough by itself, but a new agent needs a correcting word: "sorry, with
    // Codex" moves the job, "and with Codex" doesn't.
    if (!names || projects.size() > 1 || place.count() == said.words().count() ||
        !(names->project || (names->agent && isInstead)))
        return std::nullopt;
    if (isInstead)
        stopLast(job);
    if (names->project) {
        hints.project = names->project;
        hints.utterance += " — " + words; // as the task may name the other one
    } else if (job.project) {
        // Only the agent changes, so the job stays in its project.
        hints.project = job.project->name;
    }
    if (names->agent)
        hints.agent = agentOfProgram(enumName(*names->agent)).value_or(*names->agent);
    // Else routeFor() would look for an old session to resume, though this is a fresh start
    // elsewhere.
    hints.resumeLatest = false;
    return start(job.agent, hints);
}

void AgentRouter::stopLast(const DelegateRoute &order) {
    const QList<JobPointer> &jobs = agents_.manager().jobs();
    const auto isMeant = [&](const JobPointer &job) {
        // The prompt is compared by its start, since submitWithScreen() may have added the
        // screen's text after the task.
        return job->agent == order.agent && job->project == order.project &&
               job->prompt.startsWith(order.task) && isActive(job->state);
    };
    // Searched from the end, so that of several equal jobs the one added last is stopped. If none
    // is active, nothing happens.
    const auto last = std::find_if(jobs.rbegin(), jobs.rend(), isMeant);
    if (last != jobs.rend())
        agents_.stopper().stop({.id = (*last)->id});
}

Task<> AgentRouter::start(AITarget agent, RouteHints hints) {
    // The new run belongs to the turn in which the user asked for it, not to that of the first
    // request.
    hints.turn = turn_.turn;
    follow(routeFor({.agent = enumName(agent)}, hints), hints, Announce::yes);
    co_return;
}

// Reuses the finished route, with its session if it has one, so nothing is validated or chosen
// again; follow() still checks that the agent is installed.
Task<> AgentRouter::start(DelegateRoute job, RouteHints hints) {
    hints.turn = turn_.turn;
    follow(job, hints, Announce::yes);
    co_return;
}

Task<> AgentRouter::submitWithScreen(DelegateRoute job, RouteHints hints, Announce announce) {
    // Without any screen text the job is still submitted, just as it was.
    if (const auto screen = co_await text_.screenContext()) {
        model_.notch().showToast(
            {localized("Allego il testo dello schermo", "Attaching the screen's text"),
             "text.viewfinder"},
            2500ms);
        // Has to go after the task: stopLast() recognises a job by the beginning of its prompt.
        job.task +=
            localized("\n\nContesto dallo schermo (OCR):\n", "\n\nScreen context (OCR):\n") +
            fenced(*screen);
    }
    agents_.submit(job, hints, announce);
}

rules::NamedProjects AgentRouter::projectsIn(const QString &request) const {
    return rules::projectsNamed(Request(request).words(),
                                {.projectNames = ProjectRegistry::names(model_.jobs().projects())});
}

// Built anew for each route, as the settings, the projects and the agents found can change between
// two requests.
ValidationContext AgentRouter::validationContext(const RouteHints &hints) const {
    return {.projects = model_.jobs().projects(),
            .installed = agents_.installed(),
            .defaultAgent = Settings::shared().defaultTarget(),
            .focusProject = agents_.usualProject(hints.agent),
            .language = userLanguage()};
}

} // namespace vebo
