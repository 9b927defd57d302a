#pragma once

#include "agents/jobs/git_voice.h"
#include "agents/jobs/job_board.h"

namespace vebo {

class JobWorktrees;

/// Brings what jobs have done in worktrees into their projects.
class JobMerging {
public:
    JobMerging(SkillIO &io, JobManager &jobs, JobBoard &board, JobWorktrees &worktrees,
               Confirm confirm, const TaskQueue &commands);

    using Topic = std::optional<JobBoard::Topic>;
    /// Whether the project has work from before Vebo's start; without a topic, whether any has.
    bool hasEarlierWork(const Topic &topic) const { return !earlierWork(topic).isEmpty(); }
    /// Merges one worktree. What can't be merged lets the others go first from then on.
    Task<DeedOutcome> mergeNext(const Topic &topic, const QList<JobPointer> &jobs);

private:
    QList<WorktreeInfo> earlierWork(const Topic &topic) const;
    QList<WorktreeInfo> finishedWork(const QList<JobPointer> &jobs) const;
    DeedOutcome sayNothingToMerge(const QList<JobPointer> &jobs) const;
    Task<DeedOutcome> merge(JobPointer job);
    DeedOutcome askToMerge(const WorktreeInfo &worktree);
    Task<> mergeEarlierWork(WorktreeInfo worktree);
    Task<DeedOutcome> mergeWorktree(WorktreeInfo worktree, QString project, QString prompt);
    DeedOutcome sayConflict(const WorktreeInfo &worktree);
    void focusOnCheckout(const JobPointer &merged);

    SkillIO &io_;
    GitVoice voice_{io_};
    JobManager &jobs_;
    JobBoard &board_;
    JobWorktrees &worktrees_;
    Confirm confirm_;
    const TaskQueue &commands_;
    QStringList unmerged_; ///< the folders of what couldn't be merged, the latest last
};

} // namespace vebo
