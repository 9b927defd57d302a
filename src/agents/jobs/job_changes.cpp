#include "agents/jobs/job_changes.h"

#include "agents/projects/git.h"
#include "base/text.h"
#include "model/jobs/project.h"

namespace vebo::JobChanges {

QString workingCopy(const Job &job) {
    return job.worktree ? job.worktree->path : job.gitRoot.value_or(job.options.cwd);
}

Task<Result<>> begin(std::shared_ptr<Job> job) {
    if (isCLI(job->agent) && co_await Git::startsPrograms(job->options.cwd))
        co_return failure(Error::Code::refused,
                          localized("In %1 git avvierebbe un programma del progetto. Se ti fidi, "
                                    "apri «claude» una volta in un terminale lì.",
                                    "In %1 git would start a program of the project's. If you "
                                    "trust it, open “claude” once in a terminal there.")
                              .arg(projectLabel(job->options.cwd)));
    co_await noteStart(job);
    co_return Result<>();
}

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

Task<Result<DiffStats>> stats(std::shared_ptr<Job> job) {
    return Git::stats(workingCopy(*job), {*job->gitBase, job->gitUntrackedAtStart});
}

Task<> sumUp(std::shared_ptr<Job> job) {
    if (!job->gitBase)
        co_return;
    const Result<DiffStats> changes = co_await stats(job);
    job->diff = changes ? std::optional(*changes) : std::nullopt;
}

} // namespace vebo::JobChanges
