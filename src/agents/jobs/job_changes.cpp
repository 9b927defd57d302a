#include "agents/jobs/job_changes.h"

#include "agents/projects/git.h"

namespace vebo::JobChanges {

namespace {

QString workingCopy(const Job &job) {
    return job.worktree ? job.worktree->path : job.gitRoot.value_or(job.options.cwd);
}

} // namespace

Task<> noteStart(std::shared_ptr<Job> job) {
    if (!isCLI(job->agent))
        co_return;
    if (!job->gitRoot)
        job->gitRoot = co_await Git::root(job->options.cwd);
    if (!job->gitRoot)
        co_return;
    if (const auto start = co_await Git::snapshot(workingCopy(*job))) {
        job->gitBase = start->base;
        job->gitUntrackedAtStart = start->untracked;
    }
}

Task<> sumUp(std::shared_ptr<Job> job) {
    if (job->gitBase)
        job->diff =
            co_await Git::stats(workingCopy(*job), {*job->gitBase, job->gitUntrackedAtStart});
}

} // namespace vebo::JobChanges
