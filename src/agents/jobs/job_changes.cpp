#include "agents/jobs/job_changes.h"

#include <algorithm>

#include "agents/projects/git.h"
#include "agents/projects/git_moves.h"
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
        job->gitMoves = co_await Git::moves(workingCopy(*job));
    }
}

Task<QString> base(std::shared_ptr<Job> job) {
    const QString folder = workingCopy(*job);
    const int moves = co_await Git::moves(folder);
    job->gitBase = co_await Git::baseWithMerges(*job->gitBase, moves - job->gitMoves, folder);
    job->gitMoves = moves;
    co_return *job->gitBase;
}

Task<Result<DiffStats>> stats(std::shared_ptr<Job> job) {
    const QString start = co_await base(job);
    co_return co_await Git::stats(workingCopy(*job), {start, job->gitUntrackedAtStart});
}

Task<Result<TakenBack>> takeBack(std::shared_ptr<Job> job) {
    const QString folder = workingCopy(*job);
    const QList<FileChange> open = CO_TRY(co_await Git::stats(folder, {"HEAD"})).files;
    const DiffStats own = job->diff ? *job->diff : CO_TRY(co_await stats(job));
    TakenBack done{.changes = own};
    for (const FileChange &file : own.files)
        if (std::ranges::count(open, file.path, &FileChange::path) > 0)
            done.paths.append(file.path);
    if (done.paths.isEmpty())
        co_return done;
    const auto before = co_await Git::commitOf(done.paths, folder);
    if (!before)
        co_return failure(Error::Code::unavailable, "git failed");
    done.before = *before;
    CO_TRY(co_await Git::restore(done.paths, co_await base(job), folder));
    job->diff = DiffStats();
    co_return done;
}

Task<Result<>> putBack(std::shared_ptr<Job> job, TakenBack files) {
    CO_TRY(co_await Git::restore(files.paths, files.before, workingCopy(*job)));
    job->diff = files.changes;
    co_return Result<>();
}

Task<> sumUp(std::shared_ptr<Job> job) {
    if (!job->gitBase)
        co_return;
    const Result<DiffStats> changes = co_await stats(job);
    job->diff = changes ? std::optional(*changes) : std::nullopt;
}

} // namespace vebo::JobChanges
