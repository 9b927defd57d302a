#pragma once

#include "agents/jobs/git_voice.h"
#include "agents/jobs/job_board.h"

namespace vebo {

class JobWorktrees;

/// Brings what jobs have done in worktrees into their projects.
class JobMerging {
public:
    JobMerging(SkillIO &io, JobManager &jobs, JobBoard &board, JobWorktrees &worktrees)
        : io_(io)
        , jobs_(jobs)
        , board_(board)
        , worktrees_(worktrees) {}

    /// Merges the worktree of one of the jobs. What can't be merged lets the others go first from
    /// then on, and what is left is told. Where there is none, says which of all jobs have one.
    Task<DeedOutcome> mergeNext(const QList<JobPointer> &jobs, const QList<JobPointer> &all,
                                std::function<Task<QString>()> whatIsLeft);

private:
    QList<JobPointer> finishedJobs(const QList<JobPointer> &jobs) const;
    DeedOutcome sayNothingToMerge(const QList<JobPointer> &jobs,
                                  const QList<JobPointer> &all) const;
    Task<DeedOutcome> merge(JobPointer job, std::function<Task<QString>()> whatIsLeft);

    SkillIO &io_;
    GitVoice voice_{io_};
    JobManager &jobs_;
    JobBoard &board_;
    JobWorktrees &worktrees_;
    QStringList unmerged_; ///< the folders of what couldn't be merged, the latest last
};

} // namespace vebo
