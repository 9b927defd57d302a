/*
 * Keeps a job's changes in a repository apart from those of other people and other jobs.
 * `noteStart` stores a snapshot as the base; between the agent's tools `noteOwn` marks the state
 * it left, and `noteOthers` moves what has changed since then into the base. `sumUp` then compares
 * the base with a fresh snapshot and stores the result in `diff` and `gitEnd`, on which `find`,
 * `takeBack` and `putBack` rely. Without a base there is nothing to sum up.
 */
#include "agents/jobs/job_changes.h"

#include <algorithm>
#include <filesystem>
#include <functional>

#include <QDir>

#include "agents/projects/git.h"
#include "agents/projects/git_snapshots.h"
#include "base/text.h"
#include "model/jobs/project.h"

namespace vebo::JobChanges {

namespace {

bool holds(const DiffStats &changes, const QString &path) {
    return std::ranges::count(changes.files, path, &FileChange::path) > 0;
}

} // namespace

// A worktree comes before the repository it was made from, and the job's folder is the last
// resort.
QString workingCopy(const Job &job) {
    return job.worktree ? job.worktree->path : job.gitRoot.value_or(job.options.cwd);
}

QString projectName(const Job &job) {
    return job.project ? job.project->name : job.gitRoot.value_or(job.options.cwd).section('/', -1);
}

Task<Result<>> mayBegin(JobPointer job) {
    if (isCLI(job->agent) && co_await Git::startsPrograms(job->options.cwd))
        co_return failure(Error::Code::refused,
                          localized("In %1 git avvierebbe un programma del progetto. Se ti fidi, "
                                    "apri «claude» una volta in un terminale lì.",
                                    "In %1 git would start a program of the project's. If you "
                                    "trust it, open “claude” once in a terminal there.")
                              .arg(projectLabel(job->options.cwd)));
    co_return Result<>();
}

Task<> noteStart(JobPointer job, QList<JobPointer> others) {
    if (!isCLI(job->agent))
        co_return;
    // Without a repository, or when the snapshot fails, `gitBase` stays empty, and the later steps
    // take that as nothing to tell.
    if (!job->gitRoot)
        job->gitRoot = co_await Git::root(job->options.cwd);
    if (!job->gitRoot)
        co_return;
    const QString folder = workingCopy(*job);
    // Jobs in another checkout can't have left files here. For those that remain, the filter
    // accepts the paths in their last known changes.
    others.removeIf([&](const auto &other) { return workingCopy(*other) != folder; });
    const auto start = co_await Git::snapshot(folder, [others](const QString &path) {
        return std::ranges::any_of(others, [&](const auto &other) {
            return holds(other->diff.value_or(DiffStats()), path);
        });
    });
    if (!start)
        co_return;
    // Both start from the same commit, so what others change before the agent's first tool is also
    // moved into the base.
    job->gitBase = job->gitSince = start->commit;
    job->gitUntrackedAtStart = start->untracked;
    job->gitMoves = co_await Git::moves(folder);
}

// Files that were untracked at the start are left out, as they were there before the job.
static auto snapshotFor(JobPointer job) {
    return Git::snapshot(workingCopy(*job), [job](const QString &path) {
        return !job->gitUntrackedAtStart.contains(path);
    });
}

Task<> noteOwn(JobPointer job) {
    const auto now = job->gitBase ? co_await snapshotFor(job) : std::nullopt;
    // If the snapshot fails this becomes empty, and the next `noteOthers` does nothing rather than
    // compare with an outdated state.
    job->gitSince = now ? now->commit : QString();
}

static QString realPath(const QString &path) {
    std::error_code error; // what leads to it may be there alone
    return QString::fromStdString(
        std::filesystem::weakly_canonical(path.toStdString(), error).string());
}

// Relative names start from the job's folder, not from the top: with the top "/src/shop" and the
// job in its "lib", "a.cpp" becomes "lib/a.cpp". Both sides are resolved, since a link in just one
// of them would give a path full of "..".
QStringList pathsOf(const Job &job, const QStringList &files) {
    const QDir top(realPath(workingCopy(job))), folder(job.options.cwd);
    return textsOf(files, [&](const QString &file) {
        return top.relativeFilePath(realPath(folder.absoluteFilePath(file)));
    });
}

Task<> noteOthers(JobPointer job, QDateTime until, QStringList edited) {
    // Emptied before the first wait, so that a second call meanwhile finds nothing to do and the
    // same changes aren't moved twice.
    const QString folder = workingCopy(*job), since = std::exchange(job->gitSince, QString());
    const auto now = since.isEmpty() ? std::nullopt : co_await snapshotFor(job);
    const auto changes = now ? co_await Git::stats(since, now->commit, folder) : DiffStats();
    QStringList paths;
    for (const FileChange &file : changes.value_or(DiffStats()).files) {
        const QFileInfo place(folder + '/' + file.path);
        // A deleted file has no time of its own; that of its folder stands in for it.
        const QFileInfo changed(place.exists() ? place.filePath() : place.path());
        // If the tool names "a.cpp", a change in "b.cpp" belongs to others whatever its time, and
        // one in "a.cpp" only if it came no later than `until`. If it names none, the time alone
        // decides.
        const bool isElsewhere = !edited.isEmpty() && !edited.contains(file.path);
        if (isElsewhere || changed.metadataChangeTime() <= until)
            paths.append(file.path);
    }
    // The base can be read here: `gitSince` is filled only for a job that has one, and paths are
    // found only with a snapshot.
    if (!paths.isEmpty())
        job->gitBase = co_await Git::withChanges(*job->gitBase, since, now->commit, paths, folder);
}

Task<Result<DiffStats>> sumUp(JobPointer job) {
    if (!job->gitBase)
        co_return DiffStats();
    const QString folder = workingCopy(*job);
    const int moves = co_await Git::moves(folder);
    // Only the moves since the last count are passed on: with 3 noted and 5 now, 2. Noting the new
    // number right afterwards keeps them from being counted again by the next call.
    job->gitBase = co_await Git::withMerges(*job->gitBase, moves - job->gitMoves, folder);
    job->gitMoves = moves;
    const auto end = co_await snapshotFor(job);
    if (!end)
        co_return failure(
            Error::Code::unavailable,
            localized("git non sa dire che cosa è cambiato.", "git can't tell what has changed."));
    DiffStats changes = CO_TRY(co_await Git::stats(*job->gitBase, end->commit, folder));
    const auto isEarlier = [&](const FileChange &file) { // and was committed meanwhile
        return job->gitUntrackedAtStart.contains(file.path) && !job->edited.contains(file.path);
    };
    DiffStats earlier = changes;
    earlier.files.removeIf(std::not_fn(isEarlier));
    changes.files.removeIf(isEarlier);
    // The files that were there before are written into the base as they are now, so that a later
    // comparison doesn't bring them up again.
    job->gitBase = co_await Git::withChanges(*job->gitBase, *job->gitBase, end->commit,
                                             textsOf(earlier.files, &FileChange::path), folder);
    // Reached only once the comparison has worked; until then the job keeps its former `diff` and
    // `gitEnd`.
    job->gitEnd = end->commit;
    job->diff = changes;
    job->isCommitted = false;
    co_return changes;
}

Task<Result<Whereabouts>> find(JobPointer job) {
    const QStringList all = textsOf(job->diff.value_or(DiffStats()).files, &FileChange::path);
    if (all.isEmpty() || job->isCommitted)
        co_return Whereabouts{{}, all};
    const QString folder = workingCopy(*job);
    const QStringList open = CO_TRY(co_await Git::uncommitted(folder));
    // With "-z" git separates the names by null characters and doesn't quote unusual ones;
    // "--no-renames" makes a moved file appear under its old name as well as its new one.
    const QStringList since = Git::names(co_await Git::run(
        {"log", "-z", "--format=", "--name-only", "--no-renames", job->gitEnd + "..HEAD"}, folder));
    const auto unlikeHead = co_await Git::stats("HEAD", job->gitEnd, folder);
    Whereabouts found;
    // Committed is what a commit after the job's end has touched, or what is the same in HEAD as
    // at that end. A path that is neither this nor open goes into no list.
    for (const QString &path : all)
        if (since.contains(path) || (unlikeHead && !holds(*unlikeHead, path)))
            found.committed.append(path);
        else if (open.contains(path))
            found.uncommitted.append(path);
    // Spares the next call the questions to git, until `sumUp` or `putBack` resets it. The lists
    // can be compared directly because both follow the order of `all`.
    job->isCommitted = found.committed == all;
    co_return found;
}

QStringList Whereabouts::takeDoubtful(const Job &job) {
    const auto isEdited = [&](const QString &path) { // in a worktree nobody else works
        return job.worktree || job.edited.contains(path);
    };
    QStringList doubtful = uncommitted;
    doubtful.removeIf(isEdited);
    uncommitted.removeIf(std::not_fn(isEdited));
    return doubtful;
}

// Needs a job that `sumUp` has gone through, as it reads the base and the diff unchecked.
// Everything that can be refused is settled before `restore` writes to the files, and the job's
// own record changes only after that.
Task<Result<UndoneWork>> takeBack(JobPointer job, QStringList paths) {
    const QString folder = workingCopy(*job);
    UndoneWork work{.at = QDateTime::currentDateTimeUtc(),
                    .paths = paths,
                    .base = *job->gitBase,
                    .end = job->gitEnd};
    const auto now = co_await Git::snapshot(
        folder, [&](const QString &path) { return work.paths.contains(path); });
    if (!now)
        co_return failure(Error::Code::unavailable, localized("git non riesce.", "git failed."));
    work.before = now->commit;
    const auto rest = co_await Git::without(work.base, work.end, work.before, work.paths, folder);
    if (!rest && rest.error().code == Error::Code::refused)
        co_return failure(
            Error::Code::refused,
            localized("Non posso separare il lavoro di %1: %2 è cambiato di nuovo nello stesso "
                      "punto.",
                      "I can't separate the work of %1: %2 has changed again at the same place.")
                .arg(displayName(job->agent), rest.error().message));
    work.after = CO_TRY(rest);
    CO_TRY(co_await Git::restore(work.paths, work.after, folder));
    job->diff->files.removeIf(
        [&](const FileChange &file) { return work.paths.contains(file.path); });
    // In these files the end now equals the base, so comparing the two no longer shows what was
    // taken out.
    job->gitEnd = co_await Git::withChanges(work.end, work.end, work.base, work.paths, folder);
    job->undone += work;
    co_return work;
}

Task<Result<>> putBack(JobPointer job, UndoneWork work) {
    const QString folder = workingCopy(*job);
    const auto now = co_await Git::snapshot(
        folder, [&](const QString &path) { return work.paths.contains(path); });
    // Compares the files with what `takeBack` left. One changed path is enough to refuse them all,
    // because restoring would overwrite that newer change.
    const DiffStats since =
        CO_TRY(co_await Git::stats(work.after, now ? now->commit : "HEAD", folder));
    for (const QString &path : std::as_const(work.paths))
        if (holds(since, path))
            co_return failure(Error::Code::refused,
                              localized("%1 è cambiato da allora: lo lascio com'è.",
                                        "%1 has changed since: I'll leave it as it is.")
                                  .arg(path));
    // Worked out before the files are touched: if this or `restore` fails, the job still lists the
    // work as undone and it can be tried again.
    const DiffStats changes = CO_TRY(co_await Git::stats(work.base, work.end, folder));
    CO_TRY(co_await Git::restore(work.paths, work.before, folder));
    job->gitBase = work.base;
    job->gitEnd = work.end;
    job->diff = changes;
    job->isCommitted = false;
    job->undone.removeOne(work);
    co_return Result<>();
}

} // namespace vebo::JobChanges
