/*
 * Takes work from the request to its last report. submit() turns a route into a JobRequest, which
 * reaches an agent by way of the worktrees. What happens then comes back through the callbacks
 * that the constructor sets on the job manager: beginWork(), take() for the events, endWork() and
 * jobsChanged(). From there the records, the board, the usage ledger and the remembered sessions
 * are kept up to date, and the user is told. Sessions cut off by a restart are gathered by start()
 * and taken up again by continueInterrupted().
 */
#include "assistant/jobs/coding_jobs.h"

#include "agents/approvals/approvals.h"
#include "agents/jobs/job_changes.h"
#include "agents/providers/coding_agent.h"
#include "agents/providers/desktop_chat/desktop_chat_provider.h"
#include "assistant/brains/brains.h"
#include "assistant/voice/announcer.h"
#include "base/characters.h"
#include "base/text.h"
#include "base/vebo_files.h"
#include "language/agent_names.h"
#include "language/vocabulary/conversation.h"
#include "language/words.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/pet_signals.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"

namespace vebo {

// Command line agents each make a provider of their own, while the chat applications share one set
// of tools.
static JobManager::Providers providers(Clock &clock, const std::shared_ptr<ChatTools> &chats) {
    JobManager::Providers providers;
    for (const AITarget agent : enumValues<AITarget>)
        providers[agent] = isCLI(agent) ? codingAgents().at(agent).makeProvider(clock)
                                        : chatProvider(agent, chats);
    return providers;
}

// Members are initialised in the order in which the header declares them, whatever the order here,
// and many take references to earlier ones: providers() reads chats_, the records and the board
// need jobs_, and stopper_ needs nearly all of them. Moving a declaration can hand out a member
// that isn't built yet. tasks_ comes last, so it is destroyed first, while what its tasks refer to
// still exists.
CodingJobs::CodingJobs(SkillIO &io, Announcer &announcer, Approvals &approvals, Brains &brains,
                       PetSignals &pet, std::shared_ptr<ChatTools> chats)
    : chats_(std::move(chats))
    , model_(io.model())
    , history_(io.history())
    , announcer_(announcer)
    , approvals_(approvals)
    , brains_(brains)
    , projects_(model_)
    , usage_(VeboFiles::path("usage.json"), io.clock())
    , jobs_(providers(io.clock(), chats_), pet)
    , records_(jobs_, VeboFiles::path("jobs.json"))
    , board_(model_, jobs_)
    , reports_(io, brains.any, jobs_, records_, board_)
    , worktrees_(jobs_, records_)
    , orchestrator_(io)
    , stopper_(announcer, jobs_, board_, worktrees_, orchestrator_)
    , page_(model_) {
    jobs_.onStart = [this](const JobPointer &job) { return beginWork(job); };
    jobs_.onEnd = [this](const JobPointer &job) { return endWork(job); };
    jobs_.onEvent = [this](const JobPointer &job, const AIEvent &event) { take(job, event); };
    jobs_.onChange = [this] { jobsChanged(); };
    // A retry is a new job with a number of its own. The board follows it only if the job it
    // replaces is the one on show, so a retry elsewhere doesn't take the view.
    jobs_.onRetry = [this](const Job &before, const Job &next) {
        if (const JobPointer shown = board_.focused(); shown && shown->id == before.id)
            board_.focus(next.id);
    };
    // The words must begin with a yes, and the job must have a session that can be resumed. They
    // are then passed on whole, so that what follows the yes reaches the agent as its task.
    reports_.onAnswer = [this](const JobPointer &job, const QString &words) {
        const auto session = ResumableSession::of(*job);
        if (session && Request(words).words().prefix(V::yes))
            continueSession(*session, words);
        else
            announcer_.speak(localized("Ok.", "Okay."), SpeechKind::answer);
    };
    usage_.onChange = [this] { model_.jobs().setUsageLine(usage()); };
}

void CodingJobs::start() {
    tasks_.start(projects_.findAgents(jobs_.agents()));
    projects_.refresh();
    model_.jobs().setFocusProject(brains_.memory().focusProject);
    model_.jobs().setUsageLine(usage());
    connect(&model_.notch(), &Notch::pageChanged, this, [this] {
        if (model_.notch().page() == NotchPage::agents) // the day or the language may be another
            model_.jobs().setUsageLine(usage());
    });
    tellWhatEnded();
    tasks_.start(records_.restore());
}

// A session without a task had begun and was cut off; one that still carries its task never began.
// Each is remembered as interrupted before anything is said, so that “continue” finds them all.
void CodingJobs::tellWhatEnded() {
    QStringList stopped, waiting;
    for (const ResumableSession &session : records_.load()) {
        sessions_.rememberInterrupted(session);
        (session.task.isEmpty() ? stopped : waiting)
            .append(displayName(session.agent) + QString(" · ") + session.project.name);
    }
    if (stopped.isEmpty() && waiting.isEmpty())
        return;
    QString line;
    if (!stopped.isEmpty())
        line = localized("Chiudendo Vebo si è fermato anche il lavoro di %1. ",
                         "Closing Vebo also stopped the work of %1. ")
                   .arg(stopped.join(", "));
    if (!waiting.isEmpty())
        line += localized("Non è mai cominciato quello di %1. ", "The job of %1 never began. ")
                    .arg(waiting.join(", "));
    // Both lists count together: one job stopped and one waiting make 2, and the user hears “all
    // of them”.
    line += stopped.size() + waiting.size() > 1
                ? localized("Di' «continua» per riprenderli tutti.",
                            "Say “continue” to go on with all of them.")
                : localized("Di' «continua» per riprenderlo.", "Say “continue” to go on with it.");
    model_.notch().showToast({line, "pause.circle"}, 6s);
    announcer_.speak(line, SpeechKind::status);
}

QList<JobSummary> CodingJobs::summaries() const {
    QList<JobSummary> ended;
    for (const JobPointer &job : records_.stopped())
        ended.append({0, job->agent, job->run->projectName(), job->prompt,
                      localized("fermato dal riavvio", "stopped by the restart")});
    return ended + jobs_.summaries();
}

// Joins two sources: the search of the project list, which counts as empty while it has no result,
// and the applications, which are asked for anew. Before the search has a result, a command line
// agent can therefore be lacking here though it is there; isMissing() makes that distinction.
QSet<AITarget> CodingJobs::installed() const {
    QSet<AITarget> all = projects_.installed().value_or(QSet<AITarget>());
    for (const AITarget agent : enumValues<AITarget>)
        if (chatApplication(agent, chats_->installed()))
            all.insert(agent);
    return all;
}

// The projects are read each time, but the search for agents is repeated only if the one asked for
// isn't known yet. A named agent also counts as there if the one that agentOfProgram() finds for
// its name is. Without a name, a single command line agent is enough.
Task<> CodingJobs::lookAround(std::optional<AITarget> agent) {
    co_await projects_.read();
    const QSet<AITarget> there = installed();
    const auto coder = agent ? agentOfProgram(enumName(*agent)) : std::nullopt;
    const bool isThere = agent ? there.contains(*agent) || (coder && there.contains(*coder))
                               : std::ranges::any_of(there, isCLI);
    if (!isThere)
        co_await projects_.findAgents(jobs_.agents());
}

// Absence is claimed only where there is something to judge by: a finished search for a command
// line agent, a list of applications that isn't empty for the others. Until then the answer is
// false, even though installed() lacks the agent.
bool CodingJobs::isMissing(AITarget agent) const {
    return !installed().contains(agent) &&
           (isCLI(agent) ? projects_.installed().has_value() : !chats_->installed().isEmpty());
}

/// The projects in which it is at work.
QStringList CodingJobs::placesOf(AITarget agent) const {
    QStringList places;
    for (const JobPointer &job : jobs_.jobs())
        if (job->agent == agent && job->project && isActive(job->state))
            places.append(job->project->name);
    // Two jobs in the same project leave one name, so the size of the list counts projects, not
    // jobs. usualProject() and ask() rely on that.
    places.removeDuplicates();
    return places;
}

// An agent at work in two projects gives no clear answer and is treated like one that works
// nowhere: the topic of the board decides.
std::optional<QString> CodingJobs::usualProject(std::optional<AITarget> agent) const {
    if (const QStringList places = agent ? placesOf(*agent) : QStringList(); places.size() == 1)
        return places.first();
    const auto topic = board_.topic();
    return topic ? std::optional(topic->project) : std::nullopt;
}

// Running work goes first. The job on show, which may have ended, counts only if this agent is at
// work in no project.
QStringList CodingJobs::placesToGoOn(std::optional<AITarget> agent) const {
    if (!agent)
        return sessions_.interruptedProjects();
    const QStringList places = placesOf(*agent);
    const JobPointer last = board_.focused();
    if (places.isEmpty() && last && last->agent == agent && last->project)
        return {last->project->name};
    return places;
}

// Returns before the job exists. The coroutine takes copies of the route and the hints, because
// the caller's may be gone when it resumes.
void CodingJobs::submit(const DelegateRoute &route, const RouteHints &hints, Announce announce) {
    tasks_.start(submitLater(route, hints, announce));
}

Task<> CodingJobs::submitLater(DelegateRoute route, RouteHints hints, Announce announce) {
    JobRequest request{.agent = route.agent,
                       .project = route.project,
                       .prompt = route.task,
                       .pasted = hints.pasted};
    // remove() asks and clears at once: the wish for a new chat holds for one request. It stands
    // before the hint so that it is used up even when the hint says the same.
    request.options = {.resumeID = route.resumeSessionID,
                       .fullAuto = Settings::shared().fullAuto(),
                       .newChat = newChats_.remove(route.agent) || hints.newSession};
    // Must come after the options are set, as it may replace the resume id that the route has
    // brought.
    if (hints.resumeLatest)
        goOnWithWork(request);
    // Without a job, the group gets the same empty result as for a job that fails after a cancel.
    const JobPointer job = co_await worktrees_.submit(request);
    if (!job)
        co_return orchestrator_.recordGroup(request, std::nullopt);
    if (onOrder)
        onOrder(job);
    // Only the number is captured. The connection belongs to the job's own run, and a job pointer
    // held there could keep both alive. The page opens only if this job is still on show when its
    // first text comes.
    connect(job->run.get(), &RunViewModel::firstText, this, [this, id = job->id] {
        if (board_.focused() && board_.focused()->id == id)
            page_.openUnlessInUse();
    });
    if (model_.notch().showsCard())
        board_.mention(job->id);
    else
        board_.focus(job->id);
    brains_.focus(job->run->projectName(), route.agent);
    model_.jobs().setFocusProject(brains_.memory().focusProject);
    if (announce == Announce::yes && jobs_.isAtWork(*job)) // else it has failed at once
        announcer_.speak(route.speech + JobReports::whereItWorks(*job), SpeechKind::routing);
}

/// In the conversation that the agent has there, or is about to begin.
void CodingJobs::goOnWithWork(JobRequest &request) const {
    // There is no early exit, so among several matching jobs the last in the list is the one to go
    // on with. If none matches, the request stays as it is. The job is passed along with the
    // session id, since one that is just beginning may not have an id yet.
    for (const JobPointer &job : jobs_.jobs())
        if (job->agent == request.agent && job->project == request.project &&
            jobs_.isAtWork(*job)) {
            request.options.resumeID = job->run->sessionID();
            request.before = job;
        }
}

// An agent must be both signed in and installed to get a share. The single jobs are submitted
// without an announcement; the orchestrator alone gets the caller's wish for one.
DeedOutcome CodingJobs::orchestrate(const deed::Orchestrate &plan, const RouteHints &hints,
                                    Announce announce) {
    const auto start = [&](AITarget agent, const Project &project, const QString &task) {
        submit({.agent = agent, .project = project, .task = task}, hints, Announce::no);
    };
    QList<AITarget> agents = brains_.signedInAgents();
    agents.removeIf([there = installed()](AITarget agent) { return !there.contains(agent); });
    return orchestrator_.orchestrate(plan, agents, start, announce);
}

// A job whose session still carries a task never began, so there is no conversation to go on with,
// and the latest session is taken instead. The empty agent makes usualProject() skip the places of
// work and look only at the topic.
std::optional<ResumableSession> CodingJobs::sessionMeant() const {
    const auto topic = board_.topic();
    const JobPointer job = topic ? board_.find(topic->id) : nullptr;
    const auto meant = job ? ResumableSession::of(*job) : std::nullopt;
    return meant && meant->task.isEmpty() ? meant : sessions_.latest(usualProject({}));
}

QString CodingJobs::tellsToContinue(AITarget agent, const Project &project) {
    return localized("Continuo con %1 su %2.", "Continuing with %1 in %2.")
        .arg(displayName(agent), project.name);
}

// An empty id means that there is no conversation yet. The route then gets no resume id at all,
// rather than an empty one, and the speech says “Beginning” instead of “Continuing”.
void CodingJobs::continueSession(const ResumableSession &session, const QString &task) {
    const bool isNew = session.id.isEmpty();
    const QString speech =
        isNew ? localized("Comincio su %1.", "Beginning in %1.").arg(session.project.name)
              : tellsToContinue(session.agent, session.project);
    history_.add({.kind = History::Kind::job, .about = speech});
    submit({.agent = session.agent,
            .project = session.project,
            .resumeSessionID = isNew ? std::nullopt : std::optional(session.id),
            .task = task,
            .speech = speech},
           {.utterance = task}, Announce::yes);
}

// One call may start several jobs. The user's words go to the sessions that were cut off; those
// that never began get their stored task, which no agent has worked on yet.
bool CodingJobs::continueInterrupted(const QStringList &projects,
                                     const std::optional<AITarget> &agent, const QString &words) {
    const QList<ResumableSession> sessions = sessions_.takeInterrupted(projects, agent);
    for (const ResumableSession &session : sessions)
        continueSession(session, session.task.isEmpty() ? words : session.task);
    return !sessions.isEmpty();
}

// isQuiet() holds back answers, results and failures, but not what is kept: tools, sessions, usage
// and group results are noted for quiet jobs too. A note marked as spoken is also spoken for them.
void CodingJobs::take(const JobPointer &job, const AIEvent &event) {
    records_.noteTools(job, event);
    if (const auto *usage = std::get_if<JobUsage>(&event)) {
        usage_.record(*usage);
    } else if (const auto *limit = std::get_if<UsageLimit>(&event)) {
        usage_.update(*limit);
    } else if (std::holds_alternative<ai::Started>(event)) {
        rememberSession(*job);
        // exchange() returns the old flag and sets it, so a second Started of the same job isn't
        // counted again. For a chat application the first condition already fails, and the flag is
        // left alone.
        if (isCLI(job->agent) && !std::exchange(job->usageCounted, true))
            usage_.countJob();
    } else if (std::holds_alternative<PermissionRequest>(event)) {
        ask(job);
    } else if (std::holds_alternative<ai::Answer>(event)) {
        if (!orchestrator_.isQuiet(*job))
            tasks_.start(reports_.tellAnswer(job));
    } else if (const auto *note = std::get_if<ai::Note>(&event)) {
        if (note->isSpoken)
            announcer_.speak(note->text, SpeechKind::status);
    } else if (std::holds_alternative<ai::Finished>(event)) {
        rememberSession(*job);
        projects_.refresh();
        // Of a worktree the user must hear in any case, or its work would lie there unnoticed.
        if (!job->cancelled && (job->worktree || !orchestrator_.isQuiet(*job)))
            tasks_.start(reports_.tellResult(job));
        // A group learns of three kinds of end: this plain result, one with the message of a
        // failure, and no value where a failure follows a cancel.
        orchestrator_.recordGroup(*job, JobGroup::Result());
    } else if (const auto *failed = std::get_if<ai::Failed>(&event)) {
        // The user has stopped this job, so its failure is no news and isn't told.
        if (job->cancelled)
            return orchestrator_.recordGroup(*job, std::nullopt);
        if (!orchestrator_.isQuiet(*job))
            tasks_.start(reports_.tellFailure(job, failed->message));
        orchestrator_.recordGroup(*job,
                                  JobGroup::Result{true, firstCharacters(failed->message, 80)});
    }
}

// A job that may not begin returns with the error before the records note a beginning. The pointer
// is taken by value, which keeps the job alive while the coroutine waits.
Task<Result<>> CodingJobs::beginWork(JobPointer job) {
    CO_TRY(co_await JobChanges::mayBegin(job));
    co_await records_.begin(job);
    co_return Result<>();
}

// The steps wait for each other: onWorkDone promises that the changes are known, so it is called
// only after the records are finished, and the worktree is dealt with after the listener has been
// called.
Task<> CodingJobs::endWork(JobPointer job) {
    co_await records_.end(job);
    if (onWorkDone)
        onWorkDone(job);
    co_await worktrees_.leaveUntouched(job);
}

// The project is added to the name only if the agent works in more than one: “Codex (shop)” beside
// work elsewhere, but plain “Codex” for two jobs in the same project. The replies hold the job
// itself, so they reach the one that asked, whichever is on show by then.
void CodingJobs::ask(const JobPointer &job) {
    const bool isOneOfMany = job->project && placesOf(job->agent).size() > 1;
    approvals_.ask({.run = job->run,
                    .name = displayName(job->agent) +
                            (isOneOfMany ? " (" + job->project->name + ')' : QString()),
                    .show = [this, id = job->id] { board_.focus(id); },
                    .deliver =
                        [this, job](const QString &requestID, const PermissionReply &reply) {
                            return jobs_.answerPermission(job, requestID, reply);
                        },
                    .allowLater =
                        [this, job](const PermissionRequest &refused) {
                            const QString line =
                                jobs_.allowLater(job, refused)
                                    ? localized("Ok, lo dico a %1.", "Okay, I'll tell %1.")
                                    : localized("%1 non si può più raggiungere.",
                                                "%1 can't be reached any more.");
                            announcer_.speak(line.arg(displayName(job->agent)), SpeechKind::answer);
                        }});
}

// A job without a resumable session leaves the remembered ones as they are, but the records are
// updated in either case.
void CodingJobs::rememberSession(const Job &job) {
    if (const auto session = ResumableSession::of(job))
        sessions_.remember(*session);
    records_.update();
}

// The signal doesn't say which job has changed, so all of them are gone through. The tools are
// noted before the records are updated, which lets the update include them.
void CodingJobs::jobsChanged() {
    for (const JobPointer &job : jobs_.jobs()) // one may have got its permission
        records_.noteTools(job);
    records_.update();
    board_.update();
}

void CodingJobs::focusJob(int id) {
    // The board moves first: the run is read from the model afterwards, and would otherwise still
    // be that of the job shown before.
    board_.focus(id);
    approvals_.turnTo(model_.jobs().run());
}

QString CodingJobs::usage() const {
    return usage_.render(userLanguage());
}

QString CodingJobs::describe(const DelegateRoute &route) {
    QString text = enumName(route.agent);
    if (route.project)
        text += " · " + route.project->name;
    return text;
}

} // namespace vebo
