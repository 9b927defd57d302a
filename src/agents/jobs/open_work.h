#pragma once

#include "agents/jobs/job_records.h"

namespace vebo {

/// What jobs have changed, and what of it is still to be committed, merged or pushed. The first of
/// the jobs given is the one spoken of; those that had worked in its folder before it belong to it.
class OpenWork {
public:
    OpenWork(const JobManager &jobs, JobRecords &records)
        : jobs_(jobs)
        , records_(records) {}

    /// Without those that have ended and left nothing in a worktree.
    Task<QList<JobPointer>> withWork(QList<JobPointer> jobs) const;
    /// Those with something to commit or merge.
    Task<QList<JobPointer>> stillOpen(QList<JobPointer> jobs) const;

    /// Between two commits in a folder
    struct Changes {
        QString folder, from, to;
        DiffStats stats;
        enum class State {
            uncommitted,
            unmerged, ///< committed in a worktree
            committed,
        } state = State::uncommitted;
    };
    /// All that these jobs have changed, the newest first.
    Task<Result<QList<Changes>>> changes(QList<JobPointer> jobs) const;

    struct Uncommitted {
        QList<JobPointer> authors; ///< of these changes; the first is the one spoken of
        QStringList paths;
    };
    /// First what was spoken of; what is left, the next time. Empty when all is committed.
    Task<Result<Uncommitted>> nextToCommit(QList<JobPointer> jobs) const;
    /// The folder of a job with commits that the server lacks.
    Task<std::optional<QString>> nextToPush(QList<JobPointer> jobs) const;

    /// Sentences on a commit of these files that holds the work of several, or other changes.
    Task<QString> toldOfCommit(Uncommitted work) const;
    /// Whether changes that no job has made are uncommitted in that repository. While one is at
    /// work there nobody can tell.
    Task<bool> holdsOthers(QString folder) const;
    /// Sentences on who is still at work, and on what the finished jobs wait for. `sent` is the
    /// folder whose branch was just sent, if any.
    Task<QString> told(QList<JobPointer> jobs, QString sent) const;

    /// The files of these jobs that neither an agent nor the user has committed since.
    Task<Result<Uncommitted>> uncommitted(QList<JobPointer> jobs) const;

private:
    /// Whether these files of a folder also hold changes that none of the authors has made, such as
    /// the user's.
    Task<bool> holdsMore(QString folder, Uncommitted work) const;

    const JobManager &jobs_;
    JobRecords &records_;
};

} // namespace vebo
