/*
 * Follows what jobs change in their working copies until it is committed or gone. begin() notes
 * where a job starts, end() settles its diff, and note() decides whether it is kept and writes the
 * list to a file. After a restart restore() reads that file and keeps the jobs whose files still
 * have uncommitted changes. restore() and begin() take places in one queue, and begin() goes on
 * only when its own place is the first.
 */
#include "agents/jobs/uncommitted_work.h"

#include <algorithm>
#include <limits>

#include <QFileInfo>
#include <QJsonArray>

#include "agents/jobs/job_changes.h"
#include "agents/projects/git.h"
#include "agents/projects/git_snapshots.h"
#include "agents/projects/worktree_policy.h"
#include "base/characters.h"
#include "base/enum_names.h"
#include "base/log.h"
#include "base/vebo_files.h"

namespace vebo {

namespace {

using JobPointer = UncommittedWork::JobPointer;

bool isInSameFolder(const Job &job, const Job &other) {
    return JobChanges::workingCopy(job) == JobChanges::workingCopy(other);
}

// The job must have a base, which is dereferenced here; note() and fromJson() let no other job
// into the kept list.
QJsonObject toJson(const Job &job, bool hasEnded) {
    QJsonObject json{{"agent", enumName(job.agent)},
                     {"prompt", firstCharacters(job.prompt, 300)},
                     {"folder", job.options.cwd},
                     {"root", job.gitRoot.value_or(QString())},
                     {"base", *job.gitBase},
                     {"moves", job.gitMoves},
                     {"untracked", QJsonArray::fromStringList(job.gitUntrackedAtStart.values())}};
    if (job.project) {
        json["project"] = job.project->name;
        json["path"] = job.project->path;
    }
    // Written only for a job that has ended and has a diff. When it is missing, findChanges()
    // takes the job for one that was still at work.
    if (hasEnded && job.diff)
        json["end"] = job.gitEnd;
    return json;
}

JobPointer fromJson(const QJsonValue &json, int id) {
    const auto agent = enumFromName<AITarget>(json["agent"].toString());
    const QString folder = json["folder"].toString();
    // An entry without a known agent, a base or a root gives null, which restore() skips.
    if (!agent || json["base"].toString().isEmpty() || json["root"].toString().isEmpty())
        return nullptr;
    auto job = std::make_shared<Job>();
    job->id = id;
    job->agent = *agent;
    job->prompt = json["prompt"].toString();
    job->options.cwd = folder;
    job->gitRoot = json["root"].toString();
    job->worktree = WorktreePolicy::find(folder);
    job->gitBase = json["base"].toString();
    job->gitEnd = json["end"].toString();
    job->gitMoves = json["moves"].toInt();
    for (const QJsonValue path : json["untracked"].toArray())
        job->gitUntrackedAtStart.insert(path.toString());
    if (json["project"].isString())
        job->project = Project{json["project"].toString(), json["path"].toString()};
    job->run = std::make_shared<RunViewModel>(
        job->agent, job->prompt, job->project ? std::optional(job->project->name) : std::nullopt);
    return job;
}

} // namespace

UncommittedWork::~UncommittedWork() {
    // Only this save writes the time, by which findChanges() later tells a job's changes from
    // those made after Vebo had closed.
    if (!kept_.isEmpty())
        save(QDateTime::currentDateTimeUtc());
}

Task<> UncommittedWork::restore() {
    const TaskQueue::Place place(restoring_);
    const auto document = VeboFiles::load(path_);
    if (!document)
        co_return;
    const QJsonArray saved = document->object()["jobs"].toArray();
    const QDateTime lastEnd = VeboFiles::toDate(document->object()["end"].toString());
    for (int number = 0; number < saved.size(); ++number) { // far from the ids of terminals
        // The id is the smallest int plus the index, so entry 0 gets -2147483648 and entry 1 gets
        // -2147483647. The saved order thus stays the order by id, even if entries between are
        // skipped.
        const JobPointer job = fromJson(saved[number], std::numeric_limits<int>::min() + number);
        if (job && co_await findChanges(job, lastEnd))
            kept_.insert(std::ranges::lower_bound(kept_, job->id, {}, &Job::id), job);
    }
    // Takes the rejected entries out of the file, and the end time with them.
    save();
}

/// False when all that it had changed is committed meanwhile, or gone.
Task<bool> UncommittedWork::findChanges(JobPointer job, QDateTime lastEnd) {
    const QString folder = JobChanges::workingCopy(*job);
    const auto open = co_await Git::uncommitted(folder);
    const bool wasAtWork = job->gitEnd.isEmpty();
    // A job that was still at work has no end to compare with, so its changes are summed up as
    // they are now; for the others the stats run from base to end.
    const auto changes = wasAtWork ? co_await JobChanges::sumUp(job)
                                   : co_await Git::stats(*job->gitBase, job->gitEnd, folder);
    if (!open || !changes)
        co_return false;
    job->diff = *changes;
    // Files changed after Vebo's end aren't the job's, with three seconds to spare: for an end at
    // 10:00:00 a file of 10:00:03 stays and one of 10:00:04 goes. A deleted file has no valid time
    // and stays, as do all files when no end was saved.
    if (wasAtWork)
        job->diff->files.removeIf([&](const FileChange &file) {
            const QDateTime changed = QFileInfo(folder + '/' + file.path).lastModified();
            return lastEnd.isValid() && changed.isValid() && changed > lastEnd.addSecs(3);
        });
    co_return std::ranges::any_of(
        job->diff->files, [&](const FileChange &file) { return open->contains(file.path); });
}

Task<> UncommittedWork::begin(JobPointer job) {
    const TaskQueue::Place place(restoring_);
    co_await place.first();
    // This must come before the new job gets its start. Once that has a base, isFollowed() can
    // hold for the other job, and changesOf() would return a stored diff instead of summing up.
    for (const JobPointer &other : jobs())
        if (other != job && isActive(jobs_.state(*other)) && isInSameFolder(*other, *job))
            (void)co_await changesOf(other); // it has answered, and a command of its own still runs
    co_await JobChanges::noteStart(job, jobs());
    note(job);
}

Task<> UncommittedWork::end(JobPointer job) {
    // Without a diff, changesOf() sums up anew. If another job has followed in the folder, the
    // diff stays, because a new sum would count that job's changes, too.
    if (!isFollowed(*job))
        job->diff.reset();
    (void)co_await changesOf(job);
    note(job);
}

/// Another job has begun on the same files since.
bool UncommittedWork::isFollowed(const Job &job) const {
    // Only the manager's jobs with a higher id and a base count. A restored job has a very low id,
    // so it is followed as soon as such a job starts in its folder.
    return std::ranges::any_of(jobs_.jobs(), [&](const JobPointer &other) {
        return other->id > job.id && other->gitBase && isInSameFolder(*other, job);
    });
}

Task<Result<DiffStats>> UncommittedWork::changesOf(JobPointer job) {
    // A job that is over but has no diff yet is still summed up.
    const bool isOver = !isActive(jobs_.state(*job)) || isFollowed(*job);
    return isOver && job->diff ? ready(Result<DiffStats>(*job->diff)) : JobChanges::sumUp(job);
}

Task<> UncommittedWork::noteCommit(JobPointer job) {
    // An empty diff, unlike an absent one, tells note() that nothing is left to commit, so a job
    // that isn't at work is dropped.
    job->diff = DiffStats();
    if (isActive(jobs_.state(*job)))
        co_await JobChanges::noteStart(job, jobs());
    note(job);
}

void UncommittedWork::note(const JobPointer &job) {
    // A job at work is kept even without changes, as they may still come, and an absent diff
    // counts as possible changes.
    const bool mayHaveChanges =
        job->gitBase && (jobs_.isAtWork(*job) || !job->diff || !job->diff->files.isEmpty());
    // Removed first, so that a job is never listed twice. lower_bound then finds its place by id,
    // since save() relies on the newest being last.
    kept_.removeAll(job);
    if (mayHaveChanges)
        kept_.insert(std::ranges::lower_bound(kept_, job->id, {}, &Job::id), job);
    save();
}

QList<JobPointer> UncommittedWork::jobs() const {
    QList<JobPointer> all = jobs_.jobs();
    // A kept job is left out while its folder doesn't exist, but stays in the kept list.
    for (const JobPointer &job : kept_)
        if (!all.contains(job) && QFileInfo(JobChanges::workingCopy(*job)).isDir())
            all.append(job);
    std::ranges::sort(all, {}, &Job::id);
    return all;
}

void UncommittedWork::save(const QDateTime &end) const {
    constexpr qsizetype most = 50;
    QJsonArray jobs;
    // With 60 jobs kept, the 10 oldest aren't written.
    for (const JobPointer &job : kept_.last(std::min(most, kept_.size())))
        jobs.append(toJson(*job, !jobs_.isAtWork(*job)));
    QJsonObject all{{"jobs", jobs}};
    if (end.isValid())
        all["end"] = VeboFiles::fromDate(end);
    if (const auto done = VeboFiles::save(QJsonDocument(all), path_); !done)
        qCWarning(filesLog, "%s", qPrintable(done.error().detail));
}

} // namespace vebo
