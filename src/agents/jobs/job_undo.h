#pragma once

#include "agents/jobs/git_sending.h"
#include "agents/jobs/job_changes.h"
#include "agents/jobs/open_work.h"

namespace vebo {

/// Takes back what agents have changed, as far as it isn't committed. What others may have changed
/// is asked about.
class JobUndo {
public:
    /// `commands`: what else is done with the repositories, one after the other
    JobUndo(SkillIO &io, JobManager &jobs, JobRecords &records, TaskQueue &commands,
            GitSending::Confirm confirm)
        : io_(io)
        , jobs_(jobs)
        , records_(records)
        , commands_(commands)
        , confirm_(std::move(confirm)) {}

    /// A job was ordered: "undo that" stops its agent, and takes back what that has written.
    void noteOrder(const JobPointer &job);
    /// It has ended.
    void noteEnd(const JobPointer &job);
    /// After a restart, what was taken back before can still be had again.
    Task<> restore();
    /// The latest work of which something is uncommitted, with what the same conversation had done
    /// before: a restart of Vebo makes two jobs of one.
    Task<Result<QList<JobPointer>>> latest(QList<JobPointer> jobs);
    /// Undoes that, and tells what stays.
    Task<Result<DeedOutcome>> undo(QList<JobPointer> jobs) { return undo(jobs, Doubtful::asked); }

private:
    /// What others may have changed
    enum class Doubtful { asked, taken };
    Task<Result<DeedOutcome>> undo(QList<JobPointer> jobs, Doubtful doubtful);
    Task<> undoDoubtful(QList<JobPointer> jobs);
    Task<Result<JobChanges::Whereabouts>> find(JobPointer job);
    Task<Result<UndoneWork>> takeBack(JobPointer job, QStringList paths);
    Task<Result<>> putBack(JobPointer job, UndoneWork work);

    using Undone = std::shared_ptr<std::optional<UndoneWork>>;
    void note(const JobPointer &job, const QString &about);
    Task<> noteNext(JobPointer job);
    Task<Result<>> takeBackWhole(JobPointer job, Undone undone);
    Task<DeedOutcome> doAgain(JobPointer job, Undone undone);

    SkillIO &io_;
    GitVoice voice_{io_};
    JobManager &jobs_;
    JobRecords &records_;
    TaskQueue &commands_;
    GitSending::Confirm confirm_;
    OpenWork work_{jobs_, records_};
    TaskGroup parting_;
};

} // namespace vebo
