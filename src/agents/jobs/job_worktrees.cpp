/*
 * Picks the folder in which a CLI agent's job runs, adds a git worktree when the repository is
 * busy, and removes worktrees that have nothing left in them. submit(), leaveUntouched() and
 * retire() each wait for their turn in `line_`, so a folder isn't handed out while another call is
 * removing it. A request's number stays in `pending_` until its job is submitted; cancelling just
 * takes the number out, and submit() notices that after its waits. Before a worktree is removed,
 * moveJobsOut() points the recorded jobs back to the project.
 */
#include "agents/jobs/job_worktrees.h"

#include <algorithm>

#include <QDir>

#include "agents/projects/git_worktrees.h"
#include "agents/projects/ignored_files.h"
#include "agents/projects/worktree_policy.h"
#include "base/text.h"
#include "base/worker.h"
#include "model/settings.h"

namespace vebo {

namespace {

// Looks at the working directory of each process under /proc. The slash added to both sides lets
// the folder itself match but keeps /r/w1 from matching /r/w10. A process that ends meanwhile
// gives an empty target, which matches no worktree.
bool hasProcessIn(const QString &folder) {
    return std::ranges::any_of(QDir("/proc").entryList({"[0-9]*"}), [&](const QString &process) {
        return (QFile::symLinkTarget("/proc/" + process + "/cwd") + '/').startsWith(folder + '/');
    });
}

/// Whether any program works there, such as an agent that the user has started in a terminal.
Task<bool> isVisited(WorktreeInfo worktree) {
    // The path is copied into the lambda, so the thread doesn't depend on this coroutine's
    // variables.
    return inThread([path = worktree.path] { return hasProcessIn(path); });
}

} // namespace

Task<JobPointer> JobWorktrees::submit(JobRequest request) {
    // Numbered before the first wait, so `pending_` keeps the order of arrival and its last number
    // is the latest request.
    const int number = ++requests_;
    pending_.append(number);
    const TaskQueue::Place place(line_);
    co_await place.first();

    std::optional<WorktreeInfo> made;
    // Requests for other agents, or without a project, go on with their options unchanged.
    if (isCLI(request.agent) && request.project) {
        const QString folder = request.before ? request.before->options.cwd : folderFor(request);
        request.worktree = WorktreePolicy::find(folder);
        request.options.cwd = folder;
        // For a worktree this is the root of its repository, not its own folder, so isBusy()
        // compares jobs of one repository wherever they work.
        request.gitRoot = request.worktree ? request.worktree->root : co_await Git::root(folder);
        // The number is looked up last, after the waits above, so a request cancelled by then
        // doesn't get a worktree made.
        if (!request.worktree && mayWorkElsewhere(request) && request.gitRoot &&
            isBusy(*request.gitRoot) && Settings::shared().autoWorktree() &&
            pending_.contains(number)) {
            // The project may be a part of its repository.
            const QString part =
                (co_await Git::line({"rev-parse", "--show-prefix"}, folder)).value_or(QString());
            request.worktree = made = co_await makeWorktree(*request.gitRoot, part);
            if (made) {
                // For a project in /r/app of the repository /r, `part` is "app/" and the job
                // starts in the worktree's own app folder. At the repository's root `part` is
                // empty, and cleanPath() drops the extra slash.
                request.options.cwd = QDir::cleanPath(made->path + '/' + part);
                // A new worktree is checked out from a commit, so what is uncommitted in the main
                // folder isn't in it. If git fails, the list is empty.
                request.missingThere =
                    (co_await Git::uncommitted(made->root)).value_or(QStringList());
            }
        }
    }
    // False when the request was cancelled during one of the waits; a worktree made for it is then
    // removed again.
    if (pending_.removeOne(number))
        co_return jobs_.submit(request);
    if (made)
        co_await Git::removeWorktree(*made);
    co_return nullptr;
}

bool JobWorktrees::cancelLatest() {
    if (pending_.isEmpty())
        return false;
    pending_.removeLast();
    return true;
}

/// Unless it goes on with a conversation that is at work there, or has left work there.
bool JobWorktrees::mayWorkElsewhere(const JobRequest &request) const {
    // A follow-up to a job stays where that job was, and a new conversation may go elsewhere. A
    // resumed one may only if the records know it and each of its jobs is finished and either
    // committed or known to have changed no file; a missing diff counts as work left there.
    const auto &session = request.options.resumeID;
    if (request.before || !session)
        return !request.before;
    QList<JobPointer> earlier = records_.jobs();
    earlier.removeIf([&](const JobPointer &job) { return job->run->sessionID() != session; });
    return !earlier.isEmpty() && std::ranges::none_of(earlier, [&](const JobPointer &job) {
        return jobs_.isAtWork(*job) ||
               (!job->isCommitted && !(job->diff && job->diff->files.isEmpty()));
    });
}

bool JobWorktrees::isBusy(const QString &root) const {
    return std::ranges::any_of(jobs_.jobs(), [&](const JobPointer &job) {
        return job->gitRoot == root && jobs_.isAtWork(*job);
    });
}

/// Nothing when it can't be made, or git doesn't know that part yet: the job then waits for its
/// turn in the project's folder.
Task<std::optional<WorktreeInfo>> JobWorktrees::makeWorktree(QString root, QString part) {
    if (co_await Git::startsPrograms(root))
        co_return std::nullopt;
    const WorktreeInfo worktree =
        WorktreePolicy::info(root, jobs_.nextID(), WorktreePolicy::newStamp());
    if ((co_await Git::addWorktree(worktree)).status == 0 &&
        QFileInfo(worktree.path + '/' + part).isDir())
        co_return worktree;
    co_await Git::removeWorktree(worktree); // whatever there is of it
    co_return std::nullopt;
}

/// The project's, or where a session has worked that goes on, unless that is gone.
QString JobWorktrees::folderFor(const JobRequest &request) const {
    const QString &project = request.project->path;
    const std::optional<QString> &id = request.options.resumeID;
    if (!id)
        return project;
    const QList<SessionSummary> &known = request.project->sessions;
    const auto session = std::ranges::find(known, *id, &SessionSummary::id);
    // The records come first, then the folder listed for the session, then the project.
    const QString folder =
        records_.folderOf(*id).value_or(session == known.end() ? project : session->cwd);
    return QFileInfo(folder).isDir() ? folder : project;
}

bool JobWorktrees::isInUse(const WorktreeInfo &worktree, const JobPointer &exceptBy) const {
    return std::ranges::any_of(jobs_.jobs(), [&](const JobPointer &job) {
        return job != exceptBy && job->worktree == worktree && isActive(job->state);
    });
}

Task<> JobWorktrees::leaveUntouched(JobPointer job) {
    if (!job->worktree)
        co_return;
    // A copy, because moveJobsOut() resets the job's own worktree while this one is still needed.
    const WorktreeInfo worktree = *job->worktree;
    const TaskQueue::Place place(line_);
    co_await place.first();
    if (isInUse(worktree, job) || !co_await Git::isUntouched(worktree) ||
        co_await isVisited(worktree))
        co_return;
    // Done before the wait for git, so that no record names a folder that is just being deleted.
    moveJobsOut(worktree);
    co_await Git::removeWorktree(worktree);
}

// Marks the jobs as committed, so it may be called only when their work is merged or there was
// none. A job is passed over while another one is active in the same worktree.
void JobWorktrees::moveJobsOut(const WorktreeInfo &worktree) {
    for (const JobPointer &job : records_.jobs()) {
        if (job->worktree != worktree || isInUse(worktree, job))
            continue;
        job->worktree.reset();
        job->isCommitted = true;
        job->options.cwd = job->project ? job->project->path : worktree.root;
    }
    records_.update();
}

Task<QString> JobWorktrees::retire(WorktreeInfo worktree) {
    const TaskQueue::Place place(line_);
    co_await place.first();
    // With the folder gone there are no processes to look for and no ignored files to move, but
    // git still has to drop its entry for the worktree.
    const bool isGone = !QFileInfo(worktree.path).isDir();
    if (!isGone && (isInUse(worktree) || co_await isVisited(worktree))) {
        moveJobsOut(worktree);
        co_return localized(" La sua cartella resta, perché un programma ci lavora.",
                            " Its folder stays, as a program works there.");
    }
    moveJobsOut(worktree);
    const auto rest = isGone ? Result<std::optional<IgnoredFiles::Remainder>>()
                             : co_await IgnoredFiles::moveOver(worktree);
    if (rest && !*rest) {
        co_await Git::removeWorktree(worktree);
        co_return QString();
    }
    // The path as seen from the repository: /r/x/y under /r becomes x/y. This needs the worktree
    // to lie below the root.
    const QString folder = worktree.path.sliced(worktree.root.size() + 1);
    if (!rest)
        co_return localized(" La cartella %1 resta: ", " The folder %1 stays: ").arg(folder) +
            rest.error().message;
    const auto &[path, namesItsPlace] = **rest;
    // Both values go into one arg() call, so a "%2" within the path isn't taken for a placeholder.
    co_return (namesItsPlace
                   ? localized(" %1 funziona solo nella sua cartella e resta in %2: nel progetto "
                               "va rifatto.",
                               " %1 only works in its own folder and stays in %2: the project "
                               "needs a new one.")
                   : localized(" %1 è diverso da quello del progetto e resta in %2.",
                               " %1 differs from the project's and stays in %2."))
        .arg(path, folder);
}

} // namespace vebo
