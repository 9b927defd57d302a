#pragma once

#include "agents/jobs/job_records.h"

namespace vebo {

/// Gives each job its place to work: a worktree of its own when another job is busy in the same
/// repository, and to a continued session the one that it had.
class JobWorktrees {
public:
    JobWorktrees(JobManager &jobs, JobRecords &records)
        : jobs_(jobs)
        , records_(records) {}

    /// Hands requests to the manager in the order in which they came. Null for one that was
    /// cancelled while its place was being made.
    Task<JobPointer> submit(JobRequest request);
    /// Whether a request is no job yet
    bool isPreparing() const { return !pending_.isEmpty(); }
    /// Cancels the latest of them; false when there is none.
    bool cancelLatest();
    void cancelAll() { pending_.clear(); }

    /// Whether a job works there, or waits to.
    bool isInUse(const WorktreeInfo &worktree, const JobPointer &exceptBy = {}) const;

    /// After its merge: the jobs that have ended there belong to the project's folder from now on,
    /// and the worktree is removed. If it has to stay, gives a sentence that says why.
    Task<QString> retire(WorktreeInfo worktree);

    /// A job has ended: without anything to merge it needs no worktree any more.
    Task<> leaveUntouched(JobPointer job);

private:
    QString folderFor(const JobRequest &request) const;
    Task<std::optional<WorktreeInfo>> makeWorktree(QString root, QString part);
    void moveJobsOut(const WorktreeInfo &worktree);
    bool isBusy(const QString &root) const;
    bool mayWorkElsewhere(const JobRequest &request) const;

    JobManager &jobs_;
    JobRecords &records_;
    TaskQueue line_; ///< so that no job enters a worktree that is being removed
    int requests_ = 0;
    QList<int> pending_; ///< the numbers of the requests that are no jobs yet
};

} // namespace vebo
