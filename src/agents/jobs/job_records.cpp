/*
 * Remembers jobs beyond the end of the program, with the git states that tell what each has
 * changed. load reads them from a JSON file and restore checks which changes can still be found;
 * begin, noteTools and end then follow the running jobs. Two queues keep the order: restoring_
 * makes begin wait for restore, and turns_ lines up the notes on tool use with the sums. Changes
 * to the records mostly end in update, which drops what needs no keeping from kept_ and saves the
 * rest.
 */
#include "agents/jobs/job_records.h"

#include <algorithm>
#include <limits>

#include <QFileInfo>
#include <QJsonArray>

#include "agents/jobs/job_changes.h"
#include "agents/projects/git.h"
#include "agents/projects/git_snapshots.h"
#include "agents/projects/worktree_policy.h"
#include "base/enum_names.h"
#include "base/fenced_text.h"
#include "base/json.h"
#include "base/vebo_files.h"
#include "model/jobs/harmless_commands.h"
#include "model/jobs/tool_kind.h"

namespace vebo {

namespace {

QJsonObject toJson(const UndoneWork &work) {
    return {{"at", VeboFiles::fromDate(work.at)},
            {"paths", QJsonArray::fromStringList(work.paths)},
            {"before", work.before},
            {"after", work.after},
            {"base", work.base},
            {"end", work.end}};
}

UndoneWork undoneWork(const QJsonValue &json) {
    return {.at = VeboFiles::toDate(json["at"].toString()),
            .paths = json["paths"].toVariant().toStringList(),
            .before = json["before"].toString(),
            .after = json["after"].toString(),
            .base = json["base"].toString(),
            .end = json["end"].toString()};
}

/// A commit with its changes so far, where that is known.
QString endOf(const Job &job, bool isAtWork) {
    if (!isAtWork)
        return job.gitEnd;
    // Before the first tool has ended this is empty, and findWork takes an empty end as the sign
    // that the job was still at work.
    return job.toolsEnded > 0 ? job.gitSince : QString();
}

/// It has ended with the last Vebo.
bool isStopped(const Job &job) {
    // Loaded jobs have negative ids, and fromJson sets `cancelled` from the saved "isAtWork".
    return job.id < 0 && job.cancelled;
}

// `isToldAgain` writes a job that was stopped earlier as if it were at work, so that the next load
// reports it once more.
QJsonObject toJson(const Job &job, bool isAtWork, bool isToldAgain) {
    QJsonArray undone;
    for (const UndoneWork &work : job.undone)
        undone.append(toJson(work));
    QJsonObject json{{"agent", enumName(job.agent)},
                     {"prompt", withFenced(job.prompt, job.pasted)},
                     {"isAtWork", isAtWork || isToldAgain},
                     {"session", job.run->sessionID().value_or(QString())},
                     {"resumes", job.options.resumeID.value_or(QString())},
                     {"folder", job.options.cwd},
                     {"root", job.gitRoot.value_or(QString())},
                     {"base", job.gitBase.value_or(QString())},
                     {"end", endOf(job, isAtWork)},
                     {"moves", job.gitMoves},
                     {"untracked", QJsonArray::fromStringList(job.gitUntrackedAtStart.values())},
                     {"edited", QJsonArray::fromStringList(job.edited.values())},
                     {"undone", undone}};
    if (job.project) {
        json["project"] = job.project->name;
        json["path"] = job.project->path;
    }
    return json;
}

// Null for an agent whose name isn't known; load skips such a record. The worktree isn't saved but
// looked up again from the folder.
JobPointer fromJson(const QJsonValue &json, int id) {
    const auto agent = enumFromName<AITarget>(json["agent"].toString());
    if (!agent)
        return nullptr;
    auto job = std::make_shared<Job>();
    job->id = id;
    job->agent = *agent;
    job->prompt = json["prompt"].toString();
    job->options.cwd = json["folder"].toString();
    job->options.resumeID = Json::filled(json["resumes"]);
    job->cancelled = json["isAtWork"].toBool();
    job->worktree = WorktreePolicy::find(job->options.cwd);
    job->gitRoot = Json::filled(json["root"]);
    job->gitBase = Json::filled(json["base"]);
    job->gitEnd = json["end"].toString();
    job->gitMoves = json["moves"].toInt();
    for (const QJsonValue path : json["untracked"].toArray())
        job->gitUntrackedAtStart.insert(path.toString());
    for (const QJsonValue path : json["edited"].toArray())
        job->edited.insert(path.toString());
    for (const QJsonValue work : json["undone"].toArray())
        job->undone += undoneWork(work);
    const auto project = Json::filled(json["project"]);
    if (project)
        job->project = Project{*project, json["path"].toString()};
    job->run = std::make_shared<RunViewModel>(job->agent, job->prompt, project);
    job->run->setSessionID(Json::filled(json["session"]));
    return job;
}

} // namespace

JobRecords::~JobRecords() {
    // The end is written here, and update's saves leave it out. findWork uses it to tell later
    // changes from those of the job.
    save(QDateTime::currentDateTimeUtc());
}

QList<ResumableSession> JobRecords::load() {
    const auto document = VeboFiles::load(path_);
    if (!document)
        return {};
    const QJsonArray saved = document->object()["jobs"].toArray();
    lastEnd_ = VeboFiles::toDate(document->object()["end"].toString());
    QList<ResumableSession> unfinished;
    for (int number = 0; number < saved.size(); ++number) { // far from the ids of terminals
        // Counting up from the lowest int keeps the saved order and sorts these jobs before new
        // ones, whose ids start at 1. The third record gets the minimum plus 2, even if the second
        // was skipped.
        const JobPointer job = fromJson(saved[number], std::numeric_limits<int>::min() + number);
        if (!job)
            continue;
        kept_.append(job);
        if (const auto session = ResumableSession::of(*job);
            session && saved[number]["isAtWork"].toBool())
            unfinished.append(*session);
    }
    // Some record was unreadable, such as one of three, which leaves two in kept_. The file is set
    // aside because the next save would overwrite it without that record. The comparison relies on
    // kept_ having been empty before.
    if (!document->object()["jobs"].isArray() || kept_.size() < saved.size())
        VeboFiles::setAside(path_);
    return unfinished;
}

void JobRecords::noteUser() {
    // The first sign of the user ends the retelling of stopped jobs, and saving at once makes that
    // last. Later calls do nothing.
    if (!std::exchange(wasHeard_, true))
        save();
}

Task<> JobRecords::restore() {
    // Takes its place without waiting for it, so restored and begin, if they come later, wait
    // until this is through. The loop needs a copy because kept_ may change meanwhile.
    const TaskQueue::Place place(restoring_);
    for (const JobPointer &job : QList(kept_))
        if (!co_await findWork(job)) {
            // Without a base and with an empty diff the job no longer counts as having changes, so
            // update may drop it.
            job->gitBase.reset();
            job->diff = DiffStats();
        }
    update();
}

Task<> JobRecords::restored() {
    const TaskQueue::Place place(restoring_);
    co_await place.first();
}

/// False when all that it had changed is gone.
Task<bool> JobRecords::findWork(JobPointer job) {
    if (!job->gitBase)
        co_return false;
    const QString folder = JobChanges::workingCopy(*job);
    const bool wasAtWork = job->gitEnd.isEmpty(); // and may have changed more
    const auto changes = wasAtWork ? co_await JobChanges::sumUp(job)
                                   : co_await Git::stats(*job->gitBase, job->gitEnd, folder);
    if (!changes)
        co_return false;
    job->diff = *changes;
    // What was changed over three seconds after the program ended is not put down to the job. With
    // an end at 12:00:00, a file of 12:00:03 stays and one of 12:00:04 goes. A deleted file has no
    // valid time and stays, and without a known end nothing is removed.
    if (wasAtWork)
        job->diff->files.removeIf([&](const FileChange &file) {
            const QDateTime changed = QFileInfo(folder + '/' + file.path).lastModified();
            return lastEnd_.isValid() && changed.isValid() && changed > lastEnd_.addSecs(3);
        });
    const auto found = co_await JobChanges::find(job);
    co_return found && !(found->uncommitted + found->committed).isEmpty();
}

Task<> JobRecords::begin(JobPointer job) {
    const TaskQueue::Place place(restoring_);
    co_await place.first();
    // Another job in the same working copy may still be active. Its changes are summed up before
    // this one starts, and it is marked as followed after that: marked earlier, changesOf could
    // give back an older diff instead of a new sum.
    for (const JobPointer &other : jobs())
        if (other != job && other->gitBase && isActive(other->state) && isCLI(job->agent) &&
            JobChanges::workingCopy(*other) == JobChanges::workingCopy(*job)) {
            (void)co_await changesOf(other); // it has answered, and a command of its own still runs
            other->isFollowed = true;
        }
    co_await JobChanges::noteStart(job, jobs());
    update();
}

Task<> JobRecords::end(JobPointer job) {
    // Dropping the diff forces a new sum. A followed job keeps the one taken when its successor
    // began, else it would be credited with the successor's changes too.
    if (!job->isFollowed)
        job->diff.reset();
    (void)co_await changesOf(job);
    update();
}

static bool mayChange(const ai::Tool &tool) {
    switch (toolKindOf(tool.name)) {
    case ToolKind::shell: {
        // A command counts as harmless when the judgement leaves both lists empty. Tools of an
        // unknown kind are taken to change something.
        const auto [others, deeds] = HarmlessCommands::judge(tool.detail);
        return !others.isEmpty() || !deeds.isEmpty();
    }
    case ToolKind::read:
    case ToolKind::search:
    case ToolKind::web:
        return false;
    case ToolKind::edit:
    case ToolKind::other:
        return true;
    }
    Q_UNREACHABLE();
}

void JobRecords::noteTools(const JobPointer &job, const AIEvent &event) {
    const auto *tool = std::get_if<ai::Tool>(&event);
    job->toolsBegun += tool != nullptr;
    job->toolsEnded += std::holds_alternative<ai::ToolEnd>(event);
    // Ends don't say which tool they belong to, so the flag holds until all are through. A read
    // and then an edit make it true at 2 begun, 0 ended; it stays so at 2 and 1, and falls at 2
    // and 2.
    job->mayChange =
        job->toolsBegun > job->toolsEnded && (job->mayChange || (tool && mayChange(*tool)));
    const bool isWaiting = job->state == JobState::waiting;
    if (tool) {
        // While the job waits, an open tool counts as changing files only if the latest one began
        // during the wait.
        job->worksOn = isWaiting;
        job->edits = toolKindOf(tool->name) == ToolKind::edit
                         ? JobChanges::pathsOf(*job, tool->files)
                         : QStringList();
        job->edited.unite({job->edits.begin(), job->edits.end()});
    }
    const bool isChanging = job->mayChange && (!isWaiting || job->worksOn);
    // A note is due when the flag flips, not at each event. Time and edits are passed now, as the
    // task may have to wait for its turn.
    if (std::exchange(job->isChanging, isChanging) != isChanging)
        notes_.start(noteTurn(job, isChanging, QDateTime::currentDateTime(), job->edits));
}

Task<> JobRecords::noteTurn(JobPointer job, bool isChanging, QDateTime at, QStringList edits) {
    constexpr int late = 3; // in seconds: a busy computer hears of it after it has begun
    const TaskQueue::Place place(turns_);
    co_await place.first();
    if (isChanging)
        co_await JobChanges::noteOthers(job, at.addSecs(-late), edits);
    else
        co_await JobChanges::noteOwn(job);
}

// Waits in turns_, so that the notes on earlier tool use are in before the sum is taken. Once a
// tool has ended, changes since then may come from others, and these are noted first.
Task<Result<DiffStats>> JobRecords::sumUp(JobPointer job) {
    const TaskQueue::Place place(turns_);
    co_await place.first();
    const bool mayBeOfOthers = job->toolsEnded > 0 && !job->gitSince.isEmpty();
    if (mayBeOfOthers)
        co_await JobChanges::noteOthers(job, QDateTime::currentDateTime());
    const auto changes = co_await JobChanges::sumUp(job);
    if (changes && job->toolsBegun == 0) // it tells of none, so all may be its own
        for (const FileChange &file : changes->files)
            job->edited.insert(file.path);
    if (mayBeOfOthers)
        job->gitSince = job->gitEnd;
    co_return changes;
}

Task<Result<DiffStats>> JobRecords::changesOf(JobPointer job) {
    const bool isOver = !isActive(job->state) || job->isFollowed;
    // A kept diff serves for a job that is over or followed. One that still works is summed up at
    // each call.
    return isOver && job->diff ? ready(Result<DiffStats>(*job->diff)) : sumUp(job);
}

Task<> JobRecords::noteCommit(JobPointer job) {
    // An active job is split at the commit: part files its work so far as a done job, and the job
    // goes on with an empty diff from a new start.
    if (isActive(job->state))
        co_await part(job);
    update();
}

Task<JobPointer> JobRecords::part(JobPointer job) {
    // The copy has the same id and shares the run, but is a job of its own in kept_, since jobs()
    // compares pointers.
    const auto done = std::make_shared<Job>(*job);
    done->state = JobState::done;
    kept_.append(done);
    job->diff = DiffStats();
    co_await JobChanges::noteStart(job, jobs());
    co_return done;
}

void JobRecords::update() {
    constexpr qsizetype told = 50; // also when nothing of them is open any more
    const QList<JobPointer> all = kept_ = jobs(), latest = all.last(std::min(told, all.size()));
    // A job goes if it is not at work, has no worktree and no open changes, and either lacks a
    // project or isn't among the latest 50. Of 60 jobs, the first ten thus stay only for one of
    // the former reasons. A missing diff counts as changes, as long as there is a base.
    kept_.removeIf([&](const JobPointer &job) {
        const bool hasChanges = job->gitBase && (!job->diff || !job->diff->files.isEmpty());
        return !jobs_.isAtWork(*job) && !job->worktree && (!hasChanges || job->isCommitted) &&
               (!job->project || !latest.contains(job));
    });
    save();
}

void JobRecords::keep(const JobPointer &job) {
    // Removing it first avoids a duplicate, and appending brings back a job that update had
    // dropped.
    kept_.removeOne(job);
    kept_.append(job);
    update();
}

QList<JobPointer> JobRecords::jobs() const {
    QList<JobPointer> all = jobs_.jobs();
    for (const JobPointer &job : kept_)
        if (!all.contains(job))
            all.append(job);
    // As update takes kept_ from here, an ended job whose folder is gone also vanishes from the
    // records.
    all.removeIf([](const JobPointer &job) { // the user may have thrown a worktree away
        return !isActive(job->state) && !QFileInfo(job->options.cwd).isDir();
    });
    std::ranges::sort(all, {}, &Job::id);
    return all;
}

QList<JobPointer> JobRecords::stopped() const {
    QList<JobPointer> stopped = jobs();
    stopped.removeIf([](const JobPointer &job) { return !isStopped(*job); });
    return stopped;
}

std::optional<QString> JobRecords::folderOf(const QString &session) const {
    std::optional<QString> folder;
    for (const JobPointer &job : jobs())
        if (job->run->sessionID() == session)
            folder = job->options.cwd;
    return folder;
}

void JobRecords::save(const QDateTime &end) {
    QJsonArray jobs;
    for (const JobPointer &job : std::as_const(kept_))
        jobs.append(toJson(*job, jobs_.isAtWork(*job), !wasHeard_ && isStopped(*job)));
    QJsonObject all{{"jobs", jobs}};
    if (end.isValid())
        all["end"] = VeboFiles::fromDate(end);
    // Skips the write when nothing differs from the last save, since update is called often.
    if (all == std::exchange(saved_, all))
        return;
    (void)VeboFiles::save(QJsonDocument(all), path_); // where a failure is logged
}

} // namespace vebo
