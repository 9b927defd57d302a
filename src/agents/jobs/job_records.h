#pragma once

#include <QJsonObject>

#include "agents/jobs/job_manager.h"
#include "agents/jobs/resumable_sessions.h"

namespace vebo {

/// What Vebo knows of its jobs when the manager has forgotten them, and after its next start: those
/// that weren't through, those whose work may still have to be committed or merged, and the latest.
class JobRecords {
public:
    JobRecords(const JobManager &jobs, QString path)
        : jobs_(jobs)
        , path_(std::move(path)) {}
    /// Agents end with Vebo: what is changed from now on isn't theirs.
    ~JobRecords();
    Q_DISABLE_COPY_MOVE(JobRecords)

    /// Reads the file of the last Vebo. Gives the jobs that ended with it, or hadn't begun.
    QList<ResumableSession> load();
    /// The user has asked for something since, so they were there to hear of these jobs: the next
    /// Vebo doesn't tell of them again.
    void noteUser();
    /// Then finds out what there still is of their work.
    Task<> restore();
    /// Waits for that, and for a job that is just beginning.
    Task<> restored();

    /// A job is about to: its changes count from now on.
    Task<> begin(JobPointer job);
    Task<> end(JobPointer job);
    /// Only while its agent uses a tool can a change be the job's own.
    void noteTools(const JobPointer &job, const AIEvent &event = ai::Text());
    /// Up to now, or until it has ended or another job has begun on the same files.
    Task<Result<DiffStats>> changesOf(JobPointer job);
    /// Its changes were committed: later ones count from here.
    Task<> noteCommit(JobPointer job);
    /// The agent goes on with something else: what it has done so far is a job of its own. Gives
    /// it.
    Task<JobPointer> part(JobPointer job);

    /// To be called when a job is another than before.
    void update();
    /// Its work is there again.
    void keep(const JobPointer &job);

    /// With all jobs of the manager, the oldest first.
    QList<JobPointer> jobs() const;
    /// Those that have ended with the last Vebo.
    QList<JobPointer> stopped() const;
    /// Where a conversation with an agent has taken place.
    std::optional<QString> folderOf(const QString &session) const;

private:
    Task<> noteTurn(JobPointer job, bool isChanging, QDateTime at, QStringList edits);
    Task<Result<DiffStats>> sumUp(JobPointer job);
    Task<bool> findWork(JobPointer job);
    void save(const QDateTime &end = {});

    const JobManager &jobs_;
    QString path_;
    TaskQueue turns_; ///< of agents and others to change something
    TaskGroup notes_;
    TaskQueue restoring_; ///< what a job changes before that would count among the earlier changes
    QDateTime lastEnd_;   ///< of Vebo
    bool wasHeard_ = false;
    QList<JobPointer> kept_; ///< the oldest first; those of before Vebo's start count from below 0
    QJsonObject saved_;
};

} // namespace vebo
