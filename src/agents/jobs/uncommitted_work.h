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
    /// No job may begin before that, or its changes would count among those.
    Task<> restored();
    /// A job has begun or ended, or its changes were committed.
    void note(const JobPointer &job);

    /// With all jobs of the manager, the oldest first.
    QList<JobPointer> jobs() const;

private:
    Task<bool> findChanges(JobPointer job, QDateTime lastEnd);
    void save(const QDateTime &end = {}) const;

    const JobManager &jobs_;
    QString path_;
    TaskQueue restoring_;
    QList<JobPointer> kept_; ///< the oldest first; those of before Vebo's start count from below 0
};

} // namespace vebo
