#include "agents/jobs/job_merging.h"

#include <algorithm>

#include "agents/jobs/job_worktrees.h"
#include "agents/projects/diff_summary.h"
#include "agents/projects/git_worktrees.h"
#include "agents/projects/worktree_policy.h"
#include "base/stable_sort.h"
#include "base/text.h"
#include "model/notch/notch.h"

namespace vebo {

namespace {

QString projectName(const Job &job) {
    return job.project ? job.project->name : job.worktree->root.section('/', -1);
}

Task<Result<>> commitWorktree(QString folder, QString message) {
    if (!WorktreePolicy::find(folder)) // its branch may still hold commits
        co_return Result<>();
    if (!CO_TRY(co_await Git::uncommitted(folder)).isEmpty())
        CO_TRY(Git::outputOf(co_await Git::commitAll(folder, message)));
    co_return Result<>();
}

} // namespace

JobMerging::JobMerging(SkillIO &io, JobManager &jobs, JobBoard &board, JobWorktrees &worktrees,
                       Confirm confirm, const TaskQueue &commands)
    : io_(io)
    , jobs_(jobs)
    , board_(board)
    , worktrees_(worktrees)
    , confirm_(std::move(confirm))
    , commands_(commands) {}

Task<DeedOutcome> JobMerging::mergeNext(const Topic &topic, const QList<JobPointer> &jobs) {
    QList<WorktreeInfo> work = finishedWork(jobs) + earlierWork(topic);
    if (work.isEmpty())
        return ready(sayNothingToMerge(jobs));
    stableSort(work, [this](const WorktreeInfo &one) { return unmerged_.indexOf(one.path); });
    const auto job = std::ranges::find(jobs, work.first(), &Job::worktree);
    return job == jobs.end() ? ready(askToMerge(work.first())) : merge(*job);
}

/// The job on show may be a newer one than that which has asked the user to say "merge".
QList<WorktreeInfo> JobMerging::finishedWork(const QList<JobPointer> &jobs) const {
    QList<WorktreeInfo> work;
    for (const JobState end : {JobState::done, JobState::failed})
        for (const JobPointer &job : jobs)
            if (job->worktree && jobs_.state(*job) == end && !worktrees_.isInUse(*job->worktree))
                work.append(*job->worktree);
    return work;
}

QList<WorktreeInfo> JobMerging::earlierWork(const Topic &topic) const {
    QList<WorktreeInfo> work = worktrees_.leftBehind();
    work.removeIf([&](const WorktreeInfo &one) { return topic && !topic->isPartOf(one.root); });
    return work;
}

DeedOutcome JobMerging::sayNothingToMerge(const QList<JobPointer> &jobs) const {
    for (const JobPointer &job : jobs)
        if (job->worktree)
            return voice_.stillWorking(displayName(job->agent));
    QString line =
        localized("Questo lavoro non ha un worktree: le modifiche sono già nel progetto.",
                  "This job has no worktree: its changes are already in the project.");
    for (const JobPointer &job : jobs_.jobs())
        if (job->worktree)
            return voice_.say(line + localized(" Per l'altro lavoro di' «unisci %1».",
                                               " For the other work say “merge %1”.")
                                         .arg(projectName(*job)),
                              "no worktree");
    return voice_.say(line, "no worktree");
}

Task<DeedOutcome> JobMerging::merge(JobPointer job) {
    const DeedOutcome outcome =
        co_await mergeWorktree(*job->worktree, projectName(*job), job->prompt);
    if (!job->worktree)
        focusOnCheckout(job);
    co_return outcome;
}

/// No job is on show for it, and it may be of long ago.
DeedOutcome JobMerging::askToMerge(const WorktreeInfo &worktree) {
    confirm_(localized("In %1 è rimasto il lavoro di %2. Lo unisco? Di' «confermo».",
                       "%1 still has the earlier work of %2. Merge it? Say “confirm”.")
                 .arg(worktree.root.section('/', -1), worktree.branch),
             [=, this] { return mergeEarlierWork(worktree); });
    return {"waiting for confirmation"};
}

Task<> JobMerging::mergeEarlierWork(WorktreeInfo worktree) {
    const TaskQueue::Place place(commands_);
    co_await place.first();
    if (worktrees_.isInUse(worktree)) // its session has been continued since the question
        voice_.stillWorking(localized("Un agente", "An agent"));
    else
        co_await mergeWorktree(worktree, worktree.root.section('/', -1), worktree.branch);
}

Task<DeedOutcome> JobMerging::mergeWorktree(WorktreeInfo worktree, QString project,
                                            QString prompt) {
    for (const JobPointer &other : QList(jobs_.jobs()))
        if (other->worktree == worktree)
            co_await jobs_.woundUp(other);
    unmerged_.removeAll(worktree.path);
    unmerged_.append(worktree.path);
    const Result<> committed =
        co_await commitWorktree(worktree.path, DiffSummary::fallbackCommitMessage(prompt));
    if (!committed)
        co_return voice_.fail(committed.error().message);

    const Git::MergeOutcome outcome = co_await Git::merge(worktree);
    if (outcome.kind == Git::MergeOutcome::Kind::failed)
        co_return voice_.say(localized("Il merge non è riuscito: ", "The merge failed: ") +
                                 outcome.reason,
                             "error: " + outcome.reason);
    if (outcome.kind == Git::MergeOutcome::Kind::conflicts)
        co_return sayConflict(worktree);
    unmerged_.removeAll(worktree.path);
    const QString rest = co_await worktrees_.retire(worktree);
    io_.confirm(localized("Fatto: ho unito %1 in %2.", "Done: merged %1 into %2.")
                        .arg(worktree.branch, project) +
                    rest,
                "arrow.triangle.merge", Announce::yes);
    co_return DeedOutcome{"merged"};
}

DeedOutcome JobMerging::sayConflict(const WorktreeInfo &worktree) {
    const QString line =
        localized("Ci sono conflitti: ho annullato il merge, le modifiche restano in %1.",
                  "There are conflicts: I aborted the merge, the changes stay in %1.")
            .arg(worktree.branch);
    io_.earcon("Basso");
    io_.model().notch().showToast(
        {.text = line, .symbol = "exclamationmark.triangle.fill", .isError = true}, 5s);
    return voice_.say(line, "conflict");
}

/// The next command is about the project into which the work was merged: about the job that has
/// worked there meanwhile, as the merged one has nothing left to tell or commit.
void JobMerging::focusOnCheckout(const JobPointer &merged) {
    if (io_.model().notch().showsCard())
        return;
    int id = merged->id;
    for (const JobPointer &job : jobs_.jobs())
        if (job->gitBase && job->options.cwd == merged->options.cwd && !job->isMerged)
            id = job->id;
    board_.focus(id);
}

} // namespace vebo
