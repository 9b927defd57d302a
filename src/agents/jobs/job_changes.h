#pragma once

#include "agents/jobs/job.h"
#include "base/task.h"

/// What a job changes in its repository. A job without one, or of a chat application, has nothing
/// to tell.
namespace vebo::JobChanges {

/// The top folder of its checkout.
QString workingCopy(const Job &job);

/// For JobManager::onStart: notes where the job starts from, or refuses it.
Task<Result<>> begin(std::shared_ptr<Job> job);
Task<> noteStart(std::shared_ptr<Job> job);

/// The commit that its changes are compared with; only for a job whose start was noted.
Task<QString> base(std::shared_ptr<Job> job);
/// What it has changed up to now. The same holds.
Task<Result<DiffStats>> stats(std::shared_ptr<Job> job);

struct TakenBack {
    QStringList paths;
    QString before;    ///< a commit with these files as the job had left them
    DiffStats changes; ///< of the job
};
/// Gives its files back what they held before it, as far as that isn't committed.
Task<Result<TakenBack>> takeBack(std::shared_ptr<Job> job);
Task<Result<>> putBack(std::shared_ptr<Job> job, TakenBack files);

/// Stores in the job what it has changed up to now; also for JobManager::onEnd.
Task<> sumUp(std::shared_ptr<Job> job);

} // namespace vebo::JobChanges
