/*
 * Merges the git worktree of an ended job into the branch its project has checked out, and tells
 * the user how it went. mergeNext picks the job and merge does the work: it may ask about the
 * branch, waits until the worktree is quiet, and has bringOver commit and merge. A yes comes back
 * through mergeAgreed, which enters merge again. unmerged_ links the calls: merge notes what
 * failed and its state, and forgetResolved drops it once that state has changed.
 */
#include "agents/jobs/job_merging.h"

#include "agents/jobs/job_changes.h"
#include "agents/jobs/job_worktrees.h"
#include "agents/projects/diff_summary.h"
#include "agents/projects/git_worktrees.h"
#include "agents/projects/worktree_policy.h"
#include "base/characters.h"
#include "base/enumeration.h"
#include "base/stable_sort.h"
#include "base/text.h"

namespace vebo {

using JobChanges::projectName;

// Succeeds without a commit when the folder is no worktree any more or has nothing uncommitted, so
// that bringOver still merges what is already on the branch. An error of git leaves early through
// CO_TRY.
static Task<Result<>> commitWorktree(QString folder, QString message, Completion<> stop) {
    if (!WorktreePolicy::find(folder)) // its branch may still hold commits
        co_return Result<>();
    if (!CO_TRY(co_await Git::uncommitted(folder)).isEmpty())
        CO_TRY(Git::outputOf(co_await Git::commitAll(folder, message, stop)));
    co_return Result<>();
}

Task<DeedOutcome> JobMerging::mergeNext(QList<JobPointer> jobs, QList<JobPointer> all,
                                        std::function<Task<QString>()> whatIsLeft) {
    QList<JobPointer> finished = finishedJobs(jobs);
    if (finished.isEmpty())
        co_return sayNothingToMerge(jobs, all);
    co_await forgetResolved();
    const QStringList unmerged =
        textsOf(unmerged_, [](const Unmerged &work) { return work.worktree.path; });
    // indexOf gives -1 for a worktree that hasn't failed, so those come first and the latest
    // failure last. With A, B unmerged and B, A, C finished, the keys are 1, 0, -1 and the order
    // is C, A, B. Equal keys keep the ranking of finishedJobs, hence the stable sort.
    stableSort(finished,
               [&](const JobPointer &job) { return unmerged.indexOf(job->worktree->path); });
    co_return co_await merge(finished.first(), std::move(whatIsLeft));
}

Task<> JobMerging::forgetResolved() {
    QList<Unmerged> left;
    // Goes over a copy, as unmerged_ may change while git is awaited. An unchanged state means
    // that another try would likely fail the same way.
    for (const Unmerged &work : QList(unmerged_))
        if (co_await Git::mergeState(work.worktree) == work.state)
            left.append(work);
    unmerged_ = left;
}

/// The job on show may be a newer one than that which has asked the user to say "merge".
QList<JobPointer> JobMerging::finishedJobs(const QList<JobPointer> &jobs) const {
    QList<JobPointer> finished;
    // The outer loop ranks by state, done before stopped before failed; within a state the given
    // order stays.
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
    // From here on `jobs` must not be empty, because its first job names the project.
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

Task<DeedOutcome> JobMerging::merge(JobPointer job, std::function<Task<QString>()> whatIsLeft,
                                    QString agreedBranch) {
    const WorktreeInfo worktree = *job->worktree;
    const QString project = projectName(*job);
    const QString branch = (co_await Git::branch(worktree.root)).value_or(QString());
    const QString place = localized("%1 di %2", "%1 of %2").arg(branch, project);
    const auto start = co_await Git::startOf(worktree);
    const bool isElsewhere = start && start != branch && branch != "HEAD";
    // A yes holds for one branch. agreedBranch is empty at first, so the question is asked; if the
    // user has switched branches again before agreeing, it differs from `branch` and the question
    // comes anew. An unknown start or a detached HEAD in the project raises none.
    if (isElsewhere && agreedBranch != branch) {
        confirm_(localized("Il lavoro di %1 in %2 è cominciato su %3, ma ora sei su %4. Lo unisco "
                           "in %4?",
                           "The work of %1 in %2 began on %3, but you're on %4 now. Merge it into "
                           "%4?")
                     .arg(displayName(job->agent), project,
                          start == "HEAD" ? localized("nessun branch", "no branch") : *start,
                          branch),
                 [=, this] { return mergeAgreed(job, whatIsLeft, branch); });
        co_return DeedOutcome{"waiting for confirmation"};
    }
    // Several jobs may share the worktree. Their agents and `onEnd` must be through, or they could
    // still write there while it is being committed.
    for (const JobPointer &other : QList(jobs_.jobs()))
        if (other->worktree == worktree)
            co_await jobs_.woundUp(other);
    // Lives outside the lambda because that can only return a ProcessResult: 0 for a merge that
    // went through, 1 for anything else. The details are read from here afterwards.
    Result<Git::MergeOutcome> outcome;
    const auto ended = co_await hooks_.run(
        [&](const Completion<> &stop) -> Task<ProcessResult> {
            outcome = co_await bringOver(job, stop);
            co_return ProcessResult{
                outcome && outcome->kind == Git::MergeOutcome::Kind::merged ? 0 : 1};
        },
        localized("In %1 un hook controlla ancora il merge: di' «ferma» per interromperlo.",
                  "In %1 a hook is still checking the merge: say “stop” to end it.")
            .arg(project));
    // Removed before it may be appended again, so that a worktree stands here once and its newest
    // failure comes last.
    unmerged_.removeIf([&](const Unmerged &work) { return work.worktree == worktree; });
    if (!ended || !outcome || outcome->kind != Git::MergeOutcome::Kind::merged)
        unmerged_.append({worktree, co_await Git::mergeState(worktree)});
    if (!ended)
        co_return voice_.stopped(
            localized("Fermato: in %1 non ho unito nulla.", "Stopped: nothing was merged into %1.")
                .arg(place));
    if (!outcome)
        co_return voice_.fail(outcome.error().message);
    if (outcome->kind == Git::MergeOutcome::Kind::failed)
        co_return voice_.say(
            localized("Il merge in %1 non è riuscito: ", "The merge into %1 failed: ").arg(place) +
                outcome->reason,
            "error: " + outcome->reason);
    if (outcome->kind == Git::MergeOutcome::Kind::conflicts) {
        io_.fail(localized("Ci sono conflitti con %1: ho annullato il merge, le modifiche restano "
                           "in %2.",
                           "There are conflicts with %1: I aborted the merge, the changes stay in "
                           "%2.")
                     .arg(place, worktree.branch));
        co_return DeedOutcome{"conflict"};
    }
    constexpr int longestTold = 60;
    const QString order = unmerged_.isEmpty() // else the user may have meant that one
                              ? QString()
                              : localized(" L'ordine era «%1».", " The order was “%1”.")
                                    .arg(shortened(job->prompt.simplified(), longestTold));
    const QString rest = co_await worktrees_.retire(worktree);
    voice_.done(localized("Fatto: ho unito %1 in %2.", "Done: merged %1 into %2.")
                    .arg(worktree.branch, place),
                order + rest + co_await whatIsLeft(), "arrow.triangle.merge");
    board_.mention(job->id); // which belongs to the project now
    co_return DeedOutcome{"merged into " + branch};
}

Task<> JobMerging::mergeAgreed(JobPointer job, std::function<Task<QString>()> whatIsLeft,
                               QString branch) {
    // The yes comes after merge has returned, so this needs its own turn among the commands. The
    // job may lose its worktree during that wait, and merge dereferences it, hence the test below.
    const TaskQueue::Place place(commands_);
    co_await place.first();
    if (job->worktree)
        co_await merge(job, whatIsLeft, branch);
    else // somebody has merged it meanwhile
        sayNothingToMerge({job}, {});
}

/// Commits what the agent has left in its worktree, and merges it. Unless that succeeds, all is as
/// it was.
Task<Result<Git::MergeOutcome>> JobMerging::bringOver(JobPointer job, Completion<> stop) {
    const WorktreeInfo worktree = *job->worktree;
    const auto before = co_await Git::head(worktree.path);
    const Result<> committed = co_await commitWorktree(
        worktree.path, DiffSummary::fallbackCommitMessage(job->prompt), stop);
    const Result<Git::MergeOutcome> outcome =
        committed ? Result<Git::MergeOutcome>(co_await Git::merge(worktree, stop))
                  : std::unexpected(committed.error());
    const bool isMerged = outcome && outcome->kind == Git::MergeOutcome::Kind::merged;
    // This reset moves the branch back but leaves the files alone, so the agent's work is
    // uncommitted again. It also unstages what a failed commit may have left in the index. Without
    // a known head, HEAD stays and just the index is reset.
    if (!isMerged && WorktreePolicy::find(worktree.path))
        co_await Git::run({"reset", "-q", before.value_or("HEAD")}, worktree.path);
    co_return outcome;
}

} // namespace vebo
