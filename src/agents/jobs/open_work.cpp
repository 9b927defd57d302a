/*
 * Finds out from the recorded jobs and from git which work is still to be committed, merged or
 * pushed, and words it for the user. uncommitted() is the base of most answers: it joins the open
 * files of several jobs with their authors. Jobs are handled folder by folder: takeOneFolder()
 * cuts the first job's folder out of the list, and the loops go on with what remains. holdsMore()
 * tells the jobs' changes from other people's by taking the former out of a snapshot. The lists
 * are passed by value, so cutting them down doesn't touch the caller's.
 */
#include "agents/jobs/open_work.h"

#include <functional>

#include "agents/jobs/job_changes.h"
#include "agents/projects/git_snapshots.h"
#include "agents/projects/git_worktrees.h"
#include "base/enumeration.h"
#include "base/text.h"

namespace vebo {

namespace {

using JobChanges::workingCopy;

/// The jobs that have worked in the folder of the first one, up to that one.
QList<JobPointer> takeOneFolder(QList<JobPointer> &jobs) {
    // From jobs 5, 4, 3 and 7, with all but 4 in one folder, this takes 5 and 3 and leaves 4 and
    // 7, as 7 came after the first one. The list mustn't be empty. The first job is copied into
    // the lambda because it is itself removed from the list, which also makes each call shorten
    // the list and the callers' loops end.
    const auto isThere = [first = jobs.first()](const JobPointer &job) {
        return job->id <= first->id && workingCopy(*job) == workingCopy(*first);
    };
    QList<JobPointer> taken = jobs;
    taken.removeIf(std::not_fn(isThere));
    jobs.removeIf(isThere);
    return taken;
}

DiffStats only(const QStringList &paths, DiffStats changes) {
    changes.files.removeIf([&](const FileChange &file) { return !paths.contains(file.path); });
    return changes;
}

/// "Claude Code and Codex"
QString namesOf(const QList<JobPointer> &authors) {
    QStringList names =
        textsOf(authors, [](const JobPointer &job) { return displayName(job->agent); });
    // Two jobs of the same agent give its name once.
    names.removeDuplicates();
    return enumeration(names, userLanguage(), {" e ", " and "});
}

} // namespace

// Jobs in the project's own folder are all kept here; stillOpen() checks those for uncommitted
// files.
Task<QList<JobPointer>> OpenWork::withWork(QList<JobPointer> jobs) const {
    QList<JobPointer> left;
    for (const JobPointer &job : jobs)
        if (!job->worktree || isActive(job->state) || !co_await Git::isUntouched(*job->worktree))
            left.append(job);
    co_return left;
}

Task<QList<JobPointer>> OpenWork::stillOpen(QList<JobPointer> jobs) const {
    jobs = co_await withWork(jobs);
    const auto left = co_await uncommitted(jobs);
    // If the lookup failed, nobody is removed. Jobs with a worktree stay in any case, as
    // withWork() has already checked them.
    jobs.removeIf([&](const JobPointer &job) {
        return left && !job->worktree && !left->authors.contains(job);
    });
    co_return jobs;
}

// Authors keep the order of the jobs given. A file changed by two of them is listed once, but both
// are authors. The first error ends the whole lookup.
Task<Result<OpenWork::Uncommitted>> OpenWork::uncommitted(QList<JobPointer> jobs) const {
    Uncommitted left;
    for (const JobPointer &job : jobs) {
        CO_TRY(co_await records_.changesOf(job));
        const QStringList paths = CO_TRY(co_await JobChanges::find(job)).uncommitted;
        left.paths += paths;
        if (!paths.isEmpty())
            left.authors.append(job);
    }
    left.paths.removeDuplicates();
    co_return left;
}

Task<Result<QList<OpenWork::Changes>>> OpenWork::changes(QList<JobPointer> jobs) const {
    // With the newest job first, takeOneFolder() gets all the jobs of a folder at once.
    std::ranges::sort(jobs, std::greater(), &Job::id);
    using State = Changes::State;
    QList<Changes> open, committed;
    while (!jobs.isEmpty()) {
        const QList<JobPointer> here = takeOneFolder(jobs);
        const QString folder = workingCopy(*here.first());
        QStringList paths;
        for (const JobPointer &job : here) { // the oldest one comes last
            CO_TRY(co_await records_.changesOf(job));
            const auto [uncommitted, done] = CO_TRY(co_await JobChanges::find(job));
            paths += uncommitted;
            committed += {folder, *job->gitBase, job->gitEnd, only(done, *job->diff),
                          job->worktree ? State::unmerged : State::committed};
        }
        // The uncommitted files of a folder make one entry for all its jobs, compared with HEAD.
        // Without a snapshot HEAD is compared with itself, which shows no changes.
        const auto now = co_await Git::snapshot(
            folder, [&](const QString &path) { return paths.contains(path); });
        const QString to = now ? now->commit : "HEAD";
        open += {folder, "HEAD", to, only(paths, CO_TRY(co_await Git::stats("HEAD", to, folder)))};
    }
    co_return open + committed;
}

Task<Result<OpenWork::Uncommitted>> OpenWork::nextToCommit(QList<JobPointer> jobs) const {
    // The job spoken of stays even while it is at work; others at work are left for later. The
    // list mustn't be empty.
    jobs.removeIf([&, first = jobs.first()](const JobPointer &job) {
        return job != first && jobs_.isAtWork(*job);
    });
    Uncommitted next;
    while (next.paths.isEmpty() && !jobs.isEmpty())
        next = CO_TRY(co_await uncommitted(takeOneFolder(jobs)));
    const auto isIn = [&](const QString &path) { return next.paths.contains(path); };
    // Looks through all recorded jobs, not just those given: if an older job also has uncommitted
    // changes in a.cpp, it becomes an author too, though its other files don't join the paths. The
    // test for empty paths must come first, as authors.first() needs an author.
    for (const JobPointer &job : records_.jobs()) // files are committed whole
        if (!next.paths.isEmpty() && !next.authors.contains(job) &&
            workingCopy(*job) == workingCopy(*next.authors.first()) &&
            std::ranges::any_of(CO_TRY(co_await uncommitted({job})).paths, isIn))
            next.authors.append(job);
    co_return next;
}

// Takes each author's changes out of a snapshot and compares the rest with the last commit. If a
// job and the user have each added a line to a file, the user's line is left over and the answer
// is true.
Task<bool> OpenWork::holdsMore(QString folder, Uncommitted work) const {
    const auto isIn = [&](const QString &path) { return work.paths.contains(path); };
    const auto now = co_await Git::snapshot(folder, isIn);
    QString rest = now ? now->commit : "HEAD";
    // The newest changes lie on top of the older ones, so they have to come out first.
    std::ranges::sort(work.authors, std::greater(), &Job::id);
    for (const JobPointer &job : std::as_const(work.authors)) {
        const auto without =
            co_await Git::without(*job->gitBase, job->gitEnd, rest, work.paths, folder);
        // Any error other than a refusal says nothing about other changes, so the answer is then
        // false.
        if (!without) // somebody has changed the same place again
            co_return without.error().code == Error::Code::refused;
        rest = *without;
    }
    DiffStats more = (co_await Git::stats(co_await Git::withOpenMerge(folder), rest, folder))
                         .value_or(DiffStats());
    const QStringList conflicts = co_await Git::conflicts(folder); // of which nobody is the author
    more.files.removeIf([&](const FileChange &file) { return conflicts.contains(file.path); });
    co_return std::ranges::any_of(more.files, isIn, &FileChange::path);
}

Task<QString> OpenWork::toldOfCommit(Uncommitted work) const {
    const JobPointer last = work.authors.first();
    const QString names = namesOf(work.authors);
    QString told;
    // Several jobs of one agent give just its name, so nothing is added; the sentence appears once
    // a second agent took part.
    if (names != displayName(last->agent))
        told = localized(" C'è dentro il lavoro di %1.", " It holds the work of %1.").arg(names);
    if (co_await holdsMore(workingCopy(*last), work))
        told += localized(" Quei file avevano anche altre modifiche: sono nello stesso commit.",
                          " Those files held other changes, too: they are in the same commit.");
    co_return told;
}

Task<bool> OpenWork::holdsOthers(QString folder) const {
    QList<JobPointer> here = records_.jobs();
    here.removeIf([&](const JobPointer &job) { return workingCopy(*job) != folder; });
    const auto isAtWork = [this](const JobPointer &job) { return jobs_.isAtWork(*job); };
    const QStringList paths = (co_await Git::uncommitted(folder)).value_or(QStringList());
    if (paths.isEmpty() || here.isEmpty() || std::ranges::any_of(here, isAtWork))
        co_return false;
    const Uncommitted own = (co_await uncommitted(here)).value_or(Uncommitted());
    // The authors are the jobs, but the paths are all uncommitted ones in the folder, so a file
    // that no job has touched counts as well.
    co_return co_await holdsMore(folder, {own.authors, paths});
}

// Goes by the order given and stops at the first match. A job whose changes can't be looked up is
// passed over.
Task<std::optional<QString>> OpenWork::nextToPush(QList<JobPointer> jobs) const {
    for (const JobPointer &job : jobs) {
        const auto found = co_await JobChanges::find(job);
        const bool hasCommitted = found && !found->committed.isEmpty();
        if (hasCommitted &&
            co_await Git::isAhead(workingCopy(*job),
                                  job->worktree ? job->worktree->root : std::optional<QString>()))
            co_return workingCopy(*job);
    }
    co_return std::nullopt;
}

Task<QString> OpenWork::told(QList<JobPointer> jobs, QString sent) const {
    const auto isAtWork = [this](const JobPointer &job) { return jobs_.isAtWork(*job); };
    // Copied before `jobs` is cut down, so that each job ends up in one of the two lists.
    QList<JobPointer> working = jobs;
    working.removeIf(std::not_fn(isAtWork));
    jobs.removeIf(isAtWork);
    QString left;
    if (!working.isEmpty())
        left = localized(" Ancora al lavoro: %1.", " Still at work: %1.").arg(namesOf(working));
    while (!jobs.isEmpty()) {
        const QList<JobPointer> here = takeOneFolder(jobs);
        const auto open = co_await uncommitted(here);
        const bool isOpen = open && !open->paths.isEmpty();
        const auto &worktree = here.first()->worktree;
        // Work in a worktree waits for its merge, even if its branch was just sent. The exception
        // is a worktree just sent that still has uncommitted files: the next case then names
        // those. The last case is thus reached only by jobs without a worktree.
        if (worktree && !(isOpen && worktree->path == sent))
            left += localized(" Il lavoro di %1 è nel worktree %2: di' «unisci» per portarlo nel "
                              "progetto.",
                              " The work of %1 is in worktree %2: say “merge” to bring it into "
                              "the project.")
                        .arg(namesOf(here), worktree->branch);
        else if (isOpen)
            left += localized(" Il lavoro di %1 non è ancora committato.",
                              " The work of %1 isn't committed yet.")
                        .arg(namesOf(open->authors));
        else if (!sent.isEmpty() && co_await Git::isAhead(workingCopy(*here.first())))
            left += localized(" Nel progetto altri commit non sono ancora sul server.",
                              " Other commits in the project aren't on the server yet.");
    }
    co_return left;
}

} // namespace vebo
