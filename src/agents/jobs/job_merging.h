#pragma once

#include "agents/jobs/git_sending.h"
#include "agents/jobs/job_board.h"
#include "agents/projects/git_worktrees.h"
#include "base/task_queue.h"

namespace vebo {

class JobWorktrees;

/// Brings what jobs have done in worktrees into their projects.
class JobMerging {
public:
    /// `commands`: what else is done with the repositories, one after the other. `confirm` takes a
    /// yes.
    JobMerging(SkillIO &io, JobManager &jobs, JobBoard &board, JobWorktrees &worktrees,
               SlowHooks &hooks, TaskQueue &commands, GitSending::Confirm confirm)
        : io_(io)
        , jobs_(jobs)
        , board_(board)
        , worktrees_(worktrees)
        , hooks_(hooks)
        , commands_(commands)
        , confirm_(std::move(confirm)) {}

    /// Merges the worktree of one of the jobs, and asks before that if it began on another branch
    /// than that which is checked out. What can't be merged lets the others go first until it may
    /// be resolved, and what is left is told. Where there is none, says which of all jobs have one.
    Task<DeedOutcome> mergeNext(QList<JobPointer> jobs, QList<JobPointer> all,
                                std::function<Task<QString>()> whatIsLeft);

private:
    Task<> forgetResolved();
    QList<JobPointer> finishedJobs(const QList<JobPointer> &jobs) const;
    DeedOutcome sayNothingToMerge(const QList<JobPointer> &jobs,
                                  const QList<JobPointer> &all) const;
    Task<DeedOutcome> merge(JobPointer job, std::function<Task<QString>()> whatIsLeft,
                            QString agreedBranch = {});
    Task<> mergeAgreed(JobPointer job, std::function<Task<QString>()> whatIsLeft, QString branch);
    Task<Result<Git::MergeOutcome>> bringOver(JobPointer job, Completion<> stop);

    SkillIO &io_;
    GitVoice voice_{io_};
    JobManager &jobs_;
    JobBoard &board_;
    JobWorktrees &worktrees_;
    SlowHooks &hooks_;
    TaskQueue &commands_;
    GitSending::Confirm confirm_;
    struct Unmerged {
        WorktreeInfo worktree;
        QStringList state; ///< Git::mergeState at that time
    };
    QList<Unmerged> unmerged_; ///< what couldn't be merged, the latest last
};

} // namespace vebo
