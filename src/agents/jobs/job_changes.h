#pragma once

#include "agents/jobs/job.h"
#include "base/task.h"

/// What a job changes in its repository. A job without one, or of a chat application, has nothing
/// to tell.
namespace vebo::JobChanges {

/// The top folder of its checkout.
QString workingCopy(const Job &job);
/// What people call the project in which it works.
QString projectName(const Job &job);

/// Why a job may not begin where it is to work.
Task<Result<>> mayBegin(JobPointer job);

/// Its work counts from now on. What others have done there before may be uncommitted still.
Task<> noteStart(JobPointer job, QList<JobPointer> others);

/// No tool of the agent is at work: what is changed from now on is by others.
Task<> noteOwn(JobPointer job);
/// One is again: what others have changed meanwhile, up to this moment, doesn't count as the
/// job's. Later changes neither, except those in the files that the tool edits, if it names them.
Task<> noteOthers(JobPointer job, QDateTime until, QStringList edited = {});

/// These files of an agent's, as git names them.
QStringList pathsOf(const Job &job, const QStringList &files);

/// Gives, and stores in the job, what it has changed up to now.
Task<Result<DiffStats>> sumUp(JobPointer job);

/// Where the files are that it has changed. What was taken back, or thrown away, is nowhere.
struct Whereabouts {
    QStringList uncommitted;
    QStringList committed; ///< by whomever

    /// Takes out what is uncommitted and others may have changed: no tool of the agent's has named
    /// it, though one was at work.
    QStringList takeDoubtful(const Job &job);
};
Task<Result<Whereabouts>> find(JobPointer job);

/// Takes its changes out of these files, none of which is committed. The job keeps what is needed
/// to put them back.
Task<Result<UndoneWork>> takeBack(JobPointer job, QStringList paths);
Task<Result<>> putBack(JobPointer job, UndoneWork work);

} // namespace vebo::JobChanges
