#include "agents/jobs/job_merging.h"

#include "agents/jobs/job_changes.h"
#include "agents/jobs/job_worktrees.h"
#include "agents/projects/diff_summary.h"
#include "agents/projects/git_worktrees.h"
#include "agents/projects/worktree_policy.h"
#include "base/enumeration.h"
#include "base/stable_sort.h"
#include "base/text.h"

namespace vebo {

using JobChanges::projectName;

static Task<Result<>> commitWorktree(QString folder, QString message) {
    if (!WorktreePolicy::find(folder)) // its branch may still hold commits
        co_return Result<>();
    if (!CO_TRY(co_await Git::uncommitted(folder)).isEmpty())
        CO_TRY(Git::outputOf(co_await Git::commitAll(folder, message)));
    co_return Result<>();
}

Task<DeedOutcome> JobMerging::mergeNext(const QList<JobPointer> &jobs, const QList<JobPointer> &all,
                                        std::function<Task<QString>()> whatIsLeft) {
    QList<JobPointer> finished = finishedJobs(jobs);
    if (finished.isEmpty())
        return ready(sayNothingToMerge(jobs, all));
    stableSort(finished,
               [this](const JobPointer &job) { return unmerged_.indexOf(job->worktree->path); });
    return merge(finished.first(), std::move(whatIsLeft));
}

/// The job on show may be a newer one than that which has asked the user to say "merge".
QList<JobPointer> JobMerging::finishedJobs(const QList<JobPointer> &jobs) const {
    QList<JobPointer> finished;
    for (const JobState end : {JobState::done, JobState::stopped, JobState::failed})
        for (const JobPointer &job : jobs)
            if (job->worktree && job->state == end && !worktrees_.isInUse(*job->worktree))
                finished.append(job);
    return finished;
}

DeedOutcome JobMerging::sayNothingToMerge(const QList<JobPointer> &jobs,
                                          const QList<JobPointer> &all) const {
    for (const JobPointer &job : jobs)
        if (job->worktree)
            return voice_.say(
                localized("%1 sta ancora lavorando in %2: di' «unisci» quando ha finito.",
                          "%1 is still working in %2: say “merge” when it's done.")
                    .arg(displayName(job->agent), JobChanges::projectName(*job)),
                "still working");
    const QString line =
        localized("In %1 non c'è niente da unire: le modifiche sono già nel progetto.",
                  "There's nothing to merge in %1: the changes are already in the project.")
            .arg(projectName(*jobs.first()));
    QStringList others;
    for (const JobPointer &job : all)
        if (job->worktree)
            others += localized("«unisci %1»", "“merge %1”").arg(projectName(*job));
    others.removeDuplicates();
    return voice_.say(others.isEmpty()
                          ? line
                          : line +
                                localized(" Per l'altro lavoro di' ", " For the other work say ") +
                                enumeration(others, userLanguage(), {" o ", " or "}) + '.',
                      "no worktree");
}

Task<DeedOutcome> JobMerging::merge(JobPointer job, std::function<Task<QString>()> whatIsLeft) {
    const WorktreeInfo worktree = *job->worktree;
    for (const JobPointer &other : QList(jobs_.jobs()))
        if (other->worktree == worktree)
            co_await jobs_.woundUp(other);
    unmerged_.removeAll(worktree.path);
    unmerged_.append(worktree.path);
    const auto before = co_await Git::head(worktree.path);
    const Result<> committed =
        co_await commitWorktree(worktree.path, DiffSummary::fallbackCommitMessage(job->prompt));
    if (!committed)
        co_return voice_.fail(committed.error().message);

    const Git::MergeOutcome outcome = co_await Git::merge(worktree);
    if (outcome.kind != Git::MergeOutcome::Kind::merged && WorktreePolicy::find(worktree.path))
        co_await Git::run({"reset", "-q", before.value_or("HEAD")}, worktree.path);
    if (outcome.kind == Git::MergeOutcome::Kind::failed)
        co_return voice_.say(
            localized("Il merge in %1 non è riuscito: ", "The merge in %1 failed: ")
                    .arg(projectName(*job)) +
                outcome.reason,
            "error: " + outcome.reason);
    if (outcome.kind == Git::MergeOutcome::Kind::conflicts) {
        io_.fail(
            localized("In %1 ci sono conflitti: ho annullato il merge, le modifiche restano "
                      "in %2.",
                      "There are conflicts in %1: I aborted the merge, the changes stay in %2.")
                .arg(projectName(*job), worktree.branch));
        co_return DeedOutcome{"conflict"};
    }
    unmerged_.removeAll(worktree.path);
    const QString project = projectName(*job);
    const QString rest = co_await worktrees_.retire(worktree);
    io_.confirm(localized("Fatto: ho unito %1 in %2.", "Done: merged %1 into %2.")
                        .arg(worktree.branch, project) +
                    rest + co_await whatIsLeft(),
                "arrow.triangle.merge", Announce::yes);
    board_.mention(job->id); // which belongs to the project now
    co_return DeedOutcome{"merged"};
}

} // namespace vebo
