#include "agents/jobs/job_worktrees.h"

#include <algorithm>

#include <QDir>

#include "agents/jobs/job_changes.h"
#include "agents/projects/git_worktrees.h"
#include "agents/projects/worktree_policy.h"
#include "base/log.h"
#include "base/vebo_files.h"
#include "base/worker.h"
#include "model/settings.h"

namespace vebo {

namespace {

/// Whether any program works there, such as an agent that the user has started in a terminal.
bool hasProcessIn(const QString &folder) {
    return std::ranges::any_of(QDir("/proc").entryList({"[0-9]*"}), [&](const QString &process) {
        return (QFile::symLinkTarget("/proc/" + process + "/cwd") + '/').startsWith(folder + '/');
    });
}

} // namespace

Task<JobPointer> JobWorktrees::submit(JobRequest request) {
    const int number = ++requests_;
    pending_.append(number);
    const TaskQueue::Place place(line_);
    co_await place.first();

    std::optional<WorktreeInfo> made;
    if (isCLI(request.agent) && request.project) {
        const QString folder = folderFor(request);
        request.worktree = WorktreePolicy::find(folder);
        if (!request.worktree && folder != request.project->path)
            request.options.cwd = folder;
        request.gitRoot = request.worktree ? request.worktree->root : co_await Git::root(folder);
        if (!request.options.resumeID && request.gitRoot && isBusy(*request.gitRoot) &&
            Settings::shared().autoWorktree() && pending_.contains(number))
            request.worktree = made = co_await makeWorktree(*request.gitRoot);
    }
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

bool JobWorktrees::isBusy(const QString &root) const {
    return std::ranges::any_of(jobs_.jobs(), [&](const JobPointer &job) {
        return job->gitRoot == root && isActive(jobs_.state(*job));
    });
}

/// Nothing when it can't be made: the job then waits for its turn in the project's folder.
Task<std::optional<WorktreeInfo>> JobWorktrees::makeWorktree(QString root) {
    const WorktreeInfo worktree =
        WorktreePolicy::info(root, jobs_.nextID(), WorktreePolicy::newStamp());
    if ((co_await Git::addWorktree(worktree)).status == 0)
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
    const QString folder =
        savedFolders().value(*id).toString(session == known.end() ? project : session->cwd);
    return QFileInfo(folder).isDir() ? folder : project;
}

QJsonObject JobWorktrees::savedFolders() const {
    return VeboFiles::load(path_).value_or(QJsonDocument()).object();
}

void JobWorktrees::remember(const Job &job) {
    if (!job.worktree || !job.run->sessionID())
        return;
    QJsonObject folders = savedFolders();
    for (const QString &session : folders.keys())
        if (!WorktreePolicy::find(folders[session].toString()))
            folders.remove(session);
    folders[*job.run->sessionID()] = job.worktree->path;
    if (const auto done = VeboFiles::save(QJsonDocument(folders), path_); !done)
        qCWarning(filesLog, "%s", qPrintable(done.error().detail));
}

QList<WorktreeInfo> JobWorktrees::leftBehind() const {
    QJsonObject folders = savedFolders();
    for (const JobPointer &job : jobs_.jobs())
        folders.remove(job->run->sessionID().value_or(QString()));
    QList<WorktreeInfo> worktrees;
    for (const QJsonValue folder : std::as_const(folders))
        if (const auto worktree = WorktreePolicy::find(folder.toString()))
            worktrees += *worktree;
    std::ranges::sort(worktrees, std::greater(), [](const WorktreeInfo &worktree) {
        return QFileInfo(worktree.path + "/.git").lastModified();
    });
    return worktrees;
}

bool JobWorktrees::isInUse(const WorktreeInfo &worktree) const {
    return std::ranges::any_of(jobs_.jobs(), [&](const JobPointer &job) {
        return job->worktree == worktree && isActive(jobs_.state(*job));
    });
}

Task<> JobWorktrees::retire(WorktreeInfo worktree, QString mergedCommit) {
    const TaskQueue::Place place(line_);
    co_await place.first();
    for (const JobPointer &job : QList(jobs_.jobs())) {
        if (job->worktree == worktree && !isActive(jobs_.state(*job))) {
            job->worktree.reset();
            job->isMerged = true;
            job->options.cwd = job->project ? job->project->path : worktree.root;
            job->gitBase.reset(); // what is uncommitted there is not its work
            co_await JobChanges::noteStart(job);
        } else if (!job->worktree && job->gitRoot == worktree.root && job->gitBase) {
            if (const auto base =
                    co_await Git::baseWith(mergedCommit, *job->gitBase, worktree.root))
                job->gitBase = base;
        }
    }
    const bool isVisited = co_await inThread([path = worktree.path] { return hasProcessIn(path); });
    if (!isVisited && !isInUse(worktree))
        co_await Git::removeWorktree(worktree);
}

} // namespace vebo
