#pragma once

#include <QJsonObject>

#include "agents/jobs/job_board.h"

namespace vebo {

/// Gives each job its place to work: a worktree of its own when another job is busy in the same
/// repository, and to a continued session the one that it had.
class JobWorktrees {
public:
    /// The file keeps the sessions' worktrees for the next start.
    JobWorktrees(JobManager &jobs, QString path)
        : jobs_(jobs)
        , path_(std::move(path)) {}

    /// Hands requests to the manager in the order in which they came. Null for one that was
    /// cancelled while its place was being made.
    Task<JobPointer> submit(JobRequest request);
    /// Cancels the latest request that is no job yet; false when there is none.
    bool cancelLatest();
    void cancelAll() { pending_.clear(); }

    /// Notes the worktree of the job's session.
    void remember(const Job &job);

    /// The worktrees in which jobs worked before Vebo was last closed, the newest first.
    QList<WorktreeInfo> leftBehind() const;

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
    void forget(const WorktreeInfo &worktree);
    void save(const QJsonObject &folders) const;
    bool isBusy(const QString &root) const;
    QJsonObject savedFolders() const; ///< by the sessions' ids

    JobManager &jobs_;
    QString path_;
    TaskQueue line_; ///< so that no job enters a worktree that is being removed
    int requests_ = 0;
    QList<int> pending_; ///< the numbers of the requests that are no jobs yet
};

} // namespace vebo
