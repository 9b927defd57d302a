/*
 * Runs the agents' jobs and keeps those apart that would get in each other's way. `submit` hands a
 * request to a run that can still go on, or makes a job whose key decides what it queues behind.
 * `startNext` launches the oldest queued job of a key once none holds it; the provider's events
 * then come back through `take`, which updates the job, passes them on and ends it. `finish`
 * starts the winding up and lets the next one begin, whose launch waits for that to be over.
 */
#include "agents/jobs/job_manager.h"

#include <algorithm>

#include <QDir>
#include <QPointer>

#include "base/case_table.h"
#include "base/characters.h"
#include "base/enum_names.h"
#include "base/fenced_text.h"
#include "base/one_of.h"
#include "base/text.h"
#include "model/jobs/always_rule.h"
#include "model/jobs/risk_classifier.h"

namespace vebo {

namespace {

constexpr qsizetype keptJobs = 15;

ai::Failed cancellation() {
    return {localized("Annullato", "Cancelled")};
}

ai::Note queuedNote() {
    return {localized("In coda: aspetto il lavoro precedente in questa sessione",
                      "Queued behind the previous job in this session")};
}

QString folderFor(const JobRequest &request) {
    if (request.worktree)
        return request.worktree->path;
    return request.project ? request.project->path : QDir::homePath();
}

// Looks from `job` to `other`: a job that resumes nothing matches none. The other's session may be
// the one it resumed or the one its run has told since.
bool isInSameSession(const Job &job, const Job &other) {
    const auto &session = job.options.resumeID;
    return session && job.agent == other.agent &&
           (session == other.options.resumeID || session == other.run->sessionID());
}

bool isOnSameFiles(const Job &job, const Job &other) {
    if (!isCLI(job.agent) || !isCLI(other.agent) || !job.project || !other.project)
        return false;
    // A worktree has files of its own, so sharing a repository counts only if neither job has one.
    // Otherwise the folders must be equal.
    const bool isInSameRepository =
        !job.worktree && !other.worktree && job.gitRoot && job.gitRoot == other.gitRoot;
    return isInSameRepository || job.options.cwd == other.options.cwd;
}

constexpr CaseTable<JobState, Text> spokenStates({
    {JobState::queued, {"in coda", "queued"}},
    {JobState::running, {"in corso", "running"}},
    {JobState::waiting, {"attende permesso", "waiting for permission"}},
    {JobState::done, {"finito", "done"}},
    {JobState::stopped, {"fermato", "stopped"}},
    {JobState::failed, {"errore", "failed"}},
});

} // namespace

JobManager::JobManager(Providers providers, PetSignals &pet)
    : providers_(std::move(providers))
    , pet_(pet) {}

QList<AITarget> JobManager::agents() const {
    QList<AITarget> agents;
    for (const auto &[agent, provider] : providers_)
        agents.append(agent);
    return agents;
}

JobPointer JobManager::submit(JobRequest request) {
    if (const JobPointer open = handOver(request))
        return open;
    const auto job = std::make_shared<Job>(Job{std::move(request), nextID_++});
    job->options.jobID = job->id;
    // Has to come before `keyFor`, which compares the folders of jobs.
    if (job->options.cwd.isEmpty())
        job->options.cwd = folderFor(*job);
    job->run = std::make_shared<RunViewModel>(
        job->agent, job->prompt, job->project ? std::optional(job->project->name) : std::nullopt);
    connect(job->run.get(), &RunViewModel::happened, &pet_, &PetSignals::send);
    job->key = keyFor(*job);

    job->state = JobState::queued;
    jobs_.append(job);
    trim();
    startNext(job->key);
    // Still queued after `startNext` means that another job holds the key, and the user is told
    // why nothing happens.
    if (job->state == JobState::queued)
        job->run->apply(queuedNote());
    onChange();
    return job;
}

/// An agent whose command still runs, such as a server, would keep its conversation for itself, and
/// shows there what is changed in its folder.
JobPointer JobManager::handOver(const JobRequest &request) {
    const auto &session = request.options.resumeID;
    // A run under way can't take on a new permission rule, so a request that brings one gets a run
    // of its own, as does a new chat.
    if (request.options.newChat || !request.options.allowedTools.isEmpty())
        return nullptr;
    const QString folder = request.options.cwd.isEmpty() ? folderFor(request) : request.options.cwd;
    const auto isMeant = [&](const JobPointer &job) {
        // A request that names a session fits that one alone. Without a session it needs the same
        // agent and folder, and a project on both sides.
        return session ? job->run->sessionID() == session
                       : job->agent == request.agent && request.project && job->project &&
                             job->options.cwd == folder;
    };
    for (const JobPointer &job : jobs_)
        if (const std::shared_ptr<AIRun> run = work_[job->id].run;
            run && isMeant(job) && run->goOn(withFenced(request.prompt, request.pasted))) {
            job->hasAnswered = false;
            job->prompt += '\n' + request.prompt;
            job->run->apply(ai::Note{"› " + firstCharacters(request.prompt, 200)});
            return job;
        }
    return nullptr;
}

/// Two agents in one conversation, or on the same files, would spoil each other's work. A chat
/// application does one thing at a time.
QString JobManager::keyFor(const Job &job) const {
    // Taking over the key of the job in the way puts this one in the same queue. The job it
    // continues is asked first, as its session may not be known yet.
    if (job.before && isAtWork(*job.before))
        return job.before->key;
    for (const JobPointer &other : jobs_)
        if (isAtWork(*other) && (isInSameSession(job, *other) || isOnSameFiles(job, *other)))
            return other->key;
    const QString name = enumName(job.agent);
    if (!isCLI(job.agent))
        return "app:" + name;
    // "new:" keeps a folder from being taken for a session: without one to resume, a project in
    // "/src/shop" gives a key that ends in ":new:/src/shop".
    return name + ':' + job.options.resumeID.value_or("new:" + folderFor(job));
}

bool JobManager::isHeld(const QString &key) const {
    return std::ranges::any_of(jobs_, [&](const JobPointer &job) {
        return job->key == key && isAtWork(*job) && job->state != JobState::queued;
    });
}

/// Jobs with the same key begin in their order.
void JobManager::startNext(const QString &key) {
    const auto next = std::ranges::find_if(jobs_, [&](const JobPointer &job) {
        return job->key == key && job->state == JobState::queued;
    });
    // Makes it harmless to call this whenever a job may have made room. The state turns to running
    // before the launch, so a second call can't start the same job again.
    if (next == jobs_.end() || isHeld(key))
        return;
    const JobPointer job = *next;
    job->state = JobState::running;
    work_[job->id].start.start(launch(job));
}

Task<> JobManager::launch(JobPointer job) {
    // Goes through a copy, since jobs may be added or forgotten while this waits. The keys alone
    // don't suffice: a session that was told late can link jobs whose keys differ.
    for (const JobPointer &other : QList(jobs_))
        if (other->key == job->key || isInSameSession(*job, *other) || isOnSameFiles(*job, *other))
            co_await woundUp(other);
    // Letting go of the former job also keeps a long row of follow-ups from holding on to one
    // another.
    if (const JobPointer before = std::exchange(job->before, nullptr))
        job->options.resumeID = before->run->sessionID(); // which it may have told only now
    // A refusal goes through `take` like any failure, so the job ends properly and the next in the
    // queue gets its turn.
    if (const Result<> allowed = co_await onStart(job); !allowed)
        co_return take(job, ai::Failed{allowed.error().message});

    const auto provider = providers_.find(job->agent);
    if (provider == providers_.end())
        co_return take(job, ai::Failed{displayName(job->agent) +
                                       localized(" non è disponibile", " is not available")});
    // Holds neither the job nor the manager, so an event that comes after either is gone is
    // dropped.
    const AIEvents events = [self = QPointer(this),
                             weakJob = std::weak_ptr(job)](const AIEvent &event) {
        if (const JobPointer alive = weakJob.lock(); alive && self)
            self->take(alive, event);
    };
    const auto run =
        co_await provider->second(withFenced(job->prompt, job->pasted), job->options, events);
    // Until this is stored there is no run to cancel, which is why `cancel` has a case for a job
    // that is still starting.
    if (run)
        work_[job->id].run = *run;
    else
        take(job, ai::Failed{run.error().message});
}

void JobManager::take(const JobPointer &job, const AIEvent &event) {
    const auto *request = std::get_if<PermissionRequest>(&event);
    const bool hasFailed = std::holds_alternative<ai::Failed>(event);
    const bool ends = hasFailed || std::holds_alternative<ai::Finished>(event);
    if ((request || ends) && !isActive(job->state))
        return; // a job ends once, and nobody waits for an answer afterwards

    const auto &open = job->run->permission();
    // Only one request is open at a time. Another waits in the list until `answerPermission`
    // passes it through here again, while one with the same id goes on and is applied.
    if (request && open && open->id != request->id) {
        work_[job->id].laterRequests.append(*request);
        return;
    }
    if (hasFailed && job->cancelled)
        job->run->noteInterruption();
    job->run->apply(event);
    if (request)
        job->state = JobState::waiting;
    if (isOneOf<ai::Answer, ai::Tool>(event)) { // it may go on by itself
        // An answer sets this and a tool clears it. The queue is asked each time, as an agent that
        // has answered may leave room for the next job.
        job->hasAnswered = std::holds_alternative<ai::Answer>(event);
        startNext(job->key);
    }
    // Comes before `onEvent`, so that whoever listens finds the job in its final state.
    if (ends)
        finish(job, hasFailed);
    onEvent(job, event);
    if (request || ends)
        onChange();
}

void JobManager::finish(const JobPointer &job, bool failed) {
    work_[job->id].laterRequests.clear();
    // Has to begin before `startNext`: the next job's launch looks whether this is running, and
    // would otherwise not wait for it.
    work_[job->id].end.start(windUp(job));
    // Cancelling counts only if the run then fails; one that finishes all the same is done.
    job->state = !failed ? JobState::done : job->cancelled ? JobState::stopped : JobState::failed;
    startNext(job->key);
}

Task<> JobManager::windUp(JobPointer job) {
    // The place is held until `onEnd` is through, and those in `woundUp` line up behind it. The
    // local `run` keeps the run alive for as long as its end is awaited.
    const TaskQueue::Place place(work_[job->id].afterEnd);
    if (const std::shared_ptr<AIRun> run = work_[job->id].run)
        co_await run->ended();
    co_await onEnd(job);
}

bool JobManager::isWindingUp(const Job &job) const {
    // Searches rather than indexing, which would add an entry for a job that has none.
    const auto work = work_.find(job.id);
    return work != work_.end() && work->second.end.isRunning();
}

Task<> JobManager::woundUp(JobPointer job) {
    if (!isWindingUp(*job))
        co_return;
    const TaskQueue::Place place(work_[job->id].afterEnd);
    co_await place.first();
}

bool JobManager::answerPermission(const JobPointer &job, const QString &requestID,
                                  const PermissionReply &reply) {
    const std::optional<PermissionRequest> request = job->run->permission();
    // An answer to a question that has since been closed or replaced is turned away instead of
    // being applied to the current one.
    if (!request || request->id != requestID)
        return false;
    // Must be cleared before the next request goes to `take`, which would otherwise find this one
    // still open and put the next back into the list.
    job->run->setPermission({});
    if (isActive(job->state))
        job->state = JobState::running;

    // With such a rule there is nothing to respond to: consent starts another run that carries the
    // rule, and a denial merely closes the question.
    if (request->retryRule) {
        if (reply.kind != PermissionReply::Kind::deny && job->run->sessionID())
            retry(
                *job, *request->retryRule,
                localized("Permesso concesso: procedi.", "Permission granted — please continue."));
    } else if (Work &work = work_[job->id]; work.run) {
        work.run->respond(*request, reply);
        if (!work.laterRequests.isEmpty())
            take(job, work.laterRequests.takeFirst());
    }
    onChange();
    return true;
}

bool JobManager::allowLater(const JobPointer &job, const PermissionRequest &refused) {
    if (!job->run->sessionID())
        return false;
    // Stays empty for what is assessed as a risk, and where the lasting rule would allow other
    // things besides. The new run then has just the words of the prompt to go by and may ask
    // again.
    QString rule; // for this alone; what may be destructive the agent asks about again
    if (!RiskClassifier::assess(refused))
        rule = refused.retryRule                   ? *refused.retryRule
               : allowedBesides(refused).isEmpty() ? refused.always.value_or(QString())
                                                   : QString();
    retry(*job, rule,
          localized("Prima ho detto di no, ma ora puoi: %1. Procedi.",
                    "I said no before, but now you may: %1. Please continue.")
              .arg(refused.toolName + ", " + refused.summary));
    return true;
}

/// The agent has gone on without the tool, so another run takes it up again.
void JobManager::retry(const Job &job, const QString &rule, const QString &prompt) {
    // Copies only the request part of the job, so its id, state and results stay behind. The
    // options are built anew: folder, session and `fullAuto` carry over, the rest falls back to
    // its defaults.
    JobRequest request = job;
    request.prompt = prompt;
    request.options = {.cwd = job.options.cwd,
                       .resumeID = job.run->sessionID(),
                       .fullAuto = job.options.fullAuto,
                       .allowedTools = rule.isEmpty() ? QStringList() : QStringList(rule)};
    onRetry(job, *submit(request));
}

void JobManager::cancel(const JobPointer &job) {
    if (!isActive(job->state)) {
        // An ended job can still have a question open; cancelling it takes that away and leaves
        // the state as it was.
        job->run->setPermission({});
        return onChange();
    }
    job->cancelled = true;
    // It has no run and holds up nobody, so it is stopped right here, without `finish` and its
    // winding up.
    if (job->state == JobState::queued) {
        job->state = JobState::stopped;
        job->run->noteInterruption();
        job->run->apply(cancellation());
        onEvent(job, cancellation());
        onChange();
    } else if (const std::shared_ptr<AIRun> run = work_[job->id].run) {
        // Only asks the run to stop. The job stays active until the run reports its end, which
        // `take` then turns into stopped because `cancelled` is set.
        run->cancel();
    } else {
        // Must come before `take`, because `finish` makes a new entry for the winding up, which
        // this would wipe out.
        work_.erase(job->id); // ends its start
        take(job, cancellation());
    }
}

void JobManager::cancelAll(const std::function<bool(const Job &)> &isMeant) {
    // The newest first, so that none of them starts when the one before it ends.
    const QList<JobPointer> jobs = jobs_;
    for (auto job = jobs.rbegin(); job != jobs.rend(); ++job)
        if (isMeant(**job) && (isActive((*job)->state) || (*job)->run->permission()))
            cancel(*job);
}

QList<JobSummary> JobManager::summaries() const {
    QList<JobSummary> result;
    // The newest six, oldest first. The minimum is needed because `last` must not be asked for
    // more than the list holds.
    for (const JobPointer &job : jobs_.last(std::min<qsizetype>(jobs_.size(), 6))) {
        const AgentQuestion *question = job->run->currentQuestion();
        result.append({job->id, job->agent, job->run->projectName(), job->prompt,
                       localized(spokenStates[job->state]),
                       question ? question->question : QString()});
    }
    return result;
}

/// Forgets the oldest jobs that have ended.
void JobManager::trim() {
    while (jobs_.size() > keptJobs) {
        // Those still winding up are spared, as erasing their work would break that off. With
        // sixteen jobs of which the first still runs, the second goes if it has ended; if none can
        // go, the list stays longer than `keptJobs`.
        const auto oldest = std::ranges::find_if(jobs_, [this](const JobPointer &job) {
            return !isActive(job->state) && !isWindingUp(*job);
        });
        if (oldest == jobs_.end())
            return;
        (*oldest)->run->setPermission({}); // nobody could answer it any more
        work_.erase((*oldest)->id);
        jobs_.erase(oldest);
    }
}

} // namespace vebo
