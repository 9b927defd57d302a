#pragma once

#include <QJsonObject>

#include "agents/jobs/job_manager.h"

namespace vebo {

/// The jobs whose changes may still have to be committed, also those that the manager has forgotten
/// and those of before Vebo's start. A file keeps where each began.
class UncommittedWork {
public:
    using JobPointer = JobManager::JobPointer;

    UncommittedWork(const JobManager &jobs, QString path)
        : jobs_(jobs)
        , path_(std::move(path)) {}
    /// Agents end with Vebo: what is changed from now on isn't theirs.
    ~UncommittedWork();
    Q_DISABLE_COPY_MOVE(UncommittedWork)

    /// Reads what there was before Vebo's start.
    Task<> restore();

    /// A job is about to: its changes count from now on.
    Task<> begin(JobPointer job);
    Task<> end(JobPointer job);
    /// Up to now, or until it has ended or another job has begun on the same files.
    Task<Result<DiffStats>> changesOf(JobPointer job);
    /// Its changes were committed: later ones count from here.
    Task<> noteCommit(JobPointer job);
    /// They were taken back, or put back.
    void note(const JobPointer &job);

    /// With all jobs of the manager, the oldest first.
    QList<JobPointer> jobs() const;

private:
    bool isFollowed(const Job &job) const;
    Task<bool> findChanges(JobPointer job, QDateTime lastEnd);
    void save(const QDateTime &end = {}) const;

    const JobManager &jobs_;
    QString path_;
    TaskQueue restoring_; ///< what a job changes before that would count among the earlier changes
    QList<JobPointer> kept_; ///< the oldest first; those of before Vebo's start count from below 0
};

} // namespace vebo
