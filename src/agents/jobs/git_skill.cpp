#include "agents/jobs/git_skill.h"

#include <algorithm>

#include "agents/jobs/job_changes.h"
#include "agents/jobs/job_worktrees.h"
#include "agents/projects/diff_summary.h"
#include "agents/projects/git_worktrees.h"
#include "agents/projects/project_registry.h"
#include "agents/projects/worktree_policy.h"
#include "base/characters.h"
#include "base/text.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"

namespace vebo {

namespace {

using JobChanges::workingCopy;

QString projectName(const Job &job) {
    return job.project ? job.project->name : workingCopy(job).section('/', -1);
}

bool hasWorktree(const JobPointer &job) {
    return job->worktree.has_value();
}

/// The job's changes that neither the agent nor the user has committed since.
Task<Result<QList<FileChange>>> uncommittedChanges(JobPointer job) {
    const DiffStats ofJob = CO_TRY(co_await JobChanges::stats(job));
    if (ofJob.files.isEmpty())
        co_return ofJob.files;
    QList<FileChange> files = CO_TRY(co_await Git::stats(workingCopy(*job), {"HEAD"})).files;
    QSet<QString> paths;
    for (const FileChange &file : ofJob.files)
        paths.insert(file.path);
    files.removeIf([&](const FileChange &file) { return !paths.contains(file.path); });
    co_return files;
}

Task<Result<>> commitWorktree(QString folder, QString message) {
    if (!WorktreePolicy::find(folder)) // its branch may still hold commits
        co_return Result<>();
    if (CO_TRY(co_await Git::hasChanges(folder)))
        CO_TRY(Git::outputOf(co_await Git::commitAll(folder, message)));
    co_return Result<>();
}

Task<QString> branchName(QString folder) {
    co_return (co_await Git::branch(folder)).value_or("HEAD");
}

} // namespace

GitSkill::GitSkill(SkillIO &io, JobManager &jobs, JobBoard &board, JobWorktrees &worktrees,
                   Brain &brain, Helpers helpers)
    : io_(io)
    , jobs_(jobs)
    , board_(board)
    , worktrees_(worktrees)
    , brain_(brain)
    , helpers_(std::move(helpers)) {}

Task<DeedOutcome> GitSkill::handle(GitCommand command, std::optional<QString> project,
                                   Announce announce) {
    const TaskQueue::Place place(commands_);
    co_await place.first();
    const QList<JobPointer> jobs = gitJobs(project);
    if (command == GitCommand::merge && std::ranges::none_of(jobs, hasWorktree))
        if (const auto worktree = leftBehind(project))
            co_return askToMerge(*worktree);
    if (jobs.isEmpty())
        co_return say(localized("Non trovo un lavoro su un progetto git.",
                                "I can't find a job on a git project."),
                      "no git job");
    switch (command) {
    case GitCommand::summary:
        co_return co_await summarize(jobs.first(), announce);
    case GitCommand::show:
        co_return co_await show(jobs.first());
    case GitCommand::commit:
        co_return co_await commit(jobs.first());
    case GitCommand::push:
    case GitCommand::pr:
        co_return co_await askToPush(workingCopy(*jobs.first()), command);
    case GitCommand::merge:
        co_return co_await mergeOneOf(jobs);
    }
    Q_UNREACHABLE();
}

/// The jobs that may be meant, the likeliest first.
QList<JobPointer> GitSkill::gitJobs(const std::optional<QString> &project) const {
    const auto named =
        project ? ProjectRegistry::find(*project, io_.model().jobs().projects()) : std::nullopt;
    QList<JobPointer> jobs;
    for (const JobPointer &job : jobs_.jobs())
        if (job->gitBase && (!named || (job->project && job->project->path == named->path)))
            jobs.prepend(job);
    if (const qsizetype mentioned = jobs.indexOf(board_.mentioned()); mentioned > 0 && !named)
        jobs.move(mentioned, 0);
    return jobs;
}

Task<DeedOutcome> GitSkill::summarize(JobPointer job, Announce announce) {
    const Result<DiffStats> stats = co_await JobChanges::stats(job);
    if (!stats)
        co_return fail(stats.error().message);
    job->diff = *stats;
    const QString spoken = DiffSummary::spoken(*stats, userLanguage());
    if (announce == Announce::yes)
        io_.speak(spoken, SpeechKind::answer);
    co_return DeedOutcome{DiffSummary::observation(*stats, projectName(*job), userLanguage()),
                          spoken};
}

Task<DeedOutcome> GitSkill::show(JobPointer job) {
    const Result<QString> text = co_await Git::diffText(workingCopy(*job), *job->gitBase);
    if (!text)
        co_return fail(text.error().message);
    AppModel &model = io_.model();
    const QString nothing = DiffSummary::spoken({}, userLanguage());
    model.jobs().setDiffLines(DiffSummary::lines(text->isEmpty() ? nothing : *text, 400));
    model.jobs().setDiffTitle(localized("Modifiche · ", "Changes · ") + projectName(*job));
    model.notch().open(NotchPage::diff);
    co_return DeedOutcome{"diff shown"};
}

Task<DeedOutcome> GitSkill::commit(JobPointer job) {
    const auto files = co_await uncommittedChanges(job);
    if (!files)
        co_return fail(files.error().message);
    if (files->isEmpty())
        co_return say(localized("Non c'è niente da committare.", "There's nothing to commit."),
                      "nothing to commit");
    const QString message = co_await commitMessage(job, *files);
    const ProcessResult result = co_await Git::commit(*files, workingCopy(*job), message);
    if (result.status != 0)
        co_return fail(Git::reason(result));
    co_await JobChanges::noteStart(job); // later summaries count from here
    io_.confirm(localized("Commit fatto: ", "Committed: ") + message, "checkmark.seal.fill",
                Announce::yes);
    co_return DeedOutcome{"committed: " + message};
}

Task<QString> GitSkill::commitMessage(JobPointer job, QList<FileChange> files) {
    QStringList paths;
    for (const FileChange &file : files.mid(0, 8))
        paths.append(file.path);
    const auto written = co_await brain_.line(
        {.request = "Write a git commit message: English, imperative mood, at most 60 characters, "
                    "no quotes, one line.\nTask: " +
                    firstCharacters(job->prompt, 300) + "\nFiles: " + paths.join(", "),
         .maxTokens = 60,
         .patience = 5s});
    co_return written.value_or(DiffSummary::fallbackCommitMessage(job->prompt));
}

Task<DeedOutcome> GitSkill::askToPush(QString folder, GitCommand command) {
    const QString branch = co_await branchName(folder);
    const QString question =
        command == GitCommand::pr
            ? localized("Faccio il push di %1 e apro una pull request? Di' «confermo».",
                        "Push %1 and open a pull request? Say “confirm”.")
            : localized("Faccio il push di %1 su origin? Di' «confermo».",
                        "Push %1 to origin? Say “confirm”.");
    helpers_.confirm(question.arg(branch), [=, this] { return push(folder, branch, command); });
    co_return DeedOutcome{"waiting for confirmation"};
}

Task<> GitSkill::push(QString folder, QString branch, GitCommand command) {
    if (co_await branchName(folder) != branch) { // the user has confirmed another one
        co_await askToPush(folder, command);
        co_return;
    }
    const ProcessResult pushed = co_await Git::run({"push", "-u", "origin", "HEAD"}, folder, 120s);
    if (pushed.status != 0)
        fail(Git::reason(pushed));
    else if (command == GitCommand::pr)
        co_await openPullRequest(folder);
    else
        io_.confirm(localized("Push fatto.", "Pushed."), "arrow.up.circle.fill", Announce::yes);
}

Task<> GitSkill::openPullRequest(QString folder) {
    const Result<QString> output = Git::outputOf(co_await Git::pullRequest(folder));
    if (!output) {
        fail(output.error().message);
        co_return;
    }
    io_.confirm(localized("Pull request aperta.", "Pull request opened."), "arrow.triangle.pull",
                Announce::yes);
    QUrl page;
    for (const QString &line : output->split('\n'))
        if (line.startsWith("http"))
            page = QUrl(line.trimmed());
    if (!page.isValid())
        co_return;
    if (const Result<> opened = co_await helpers_.open(page); !opened)
        io_.fail(opened.error().message);
}

/// The job on show may be a newer one than that which has asked the user to say "merge".
Task<DeedOutcome> GitSkill::mergeOneOf(QList<JobPointer> jobs) {
    jobs.removeIf(std::not_fn(hasWorktree));
    if (jobs.isEmpty())
        return ready(
            say(localized("Questo lavoro non ha un worktree: le modifiche sono già nel progetto.",
                          "This job has no worktree: its changes are already in the project."),
                "no worktree"));
    for (const JobState end : {JobState::done, JobState::failed})
        for (const JobPointer &job : jobs)
            if (jobs_.state(*job) == end && !worktrees_.isInUse(*job->worktree))
                return merge(job);
    return ready(sayStillWorking(displayName(jobs.first()->agent)));
}

DeedOutcome GitSkill::sayStillWorking(const QString &agent) {
    return say(localized("%1 sta ancora lavorando lì: di' «unisci» quando ha finito.",
                         "%1 is still working there: say “merge” when it's done.")
                   .arg(agent),
               "still working");
}

Task<DeedOutcome> GitSkill::merge(JobPointer job) {
    const DeedOutcome outcome = co_await mergeWorktree(*job->worktree, job->prompt);
    if (!job->worktree)
        focusOnCheckout(job);
    co_return outcome;
}

std::optional<WorktreeInfo> GitSkill::leftBehind(const std::optional<QString> &project) const {
    const auto named =
        project ? ProjectRegistry::find(*project, io_.model().jobs().projects()) : std::nullopt;
    for (const WorktreeInfo &worktree : worktrees_.leftBehind())
        if (!named || (named->path + '/').startsWith(worktree.root + '/'))
            return worktree;
    return std::nullopt;
}

/// No job is on show for it, and it may be of long ago.
DeedOutcome GitSkill::askToMerge(const WorktreeInfo &worktree) {
    helpers_.confirm(localized("In %1 è rimasto il lavoro di %2. Lo unisco? Di' «confermo».",
                               "%1 still has the earlier work of %2. Merge it? Say “confirm”.")
                         .arg(worktree.root.section('/', -1), worktree.branch),
                     [=, this] { return mergeLeftBehind(worktree); });
    return {"waiting for confirmation"};
}

Task<> GitSkill::mergeLeftBehind(WorktreeInfo worktree) {
    const TaskQueue::Place place(commands_);
    co_await place.first();
    if (worktrees_.isInUse(worktree)) // its session has been continued since the question
        sayStillWorking(localized("Un agente", "An agent"));
    else
        co_await mergeWorktree(worktree, worktree.branch);
}

Task<DeedOutcome> GitSkill::mergeWorktree(WorktreeInfo worktree, QString prompt) {
    for (const JobPointer &other : QList(jobs_.jobs()))
        if (other->worktree == worktree)
            co_await jobs_.woundUp(other);
    const Result<> committed =
        co_await commitWorktree(worktree.path, DiffSummary::fallbackCommitMessage(prompt));
    if (!committed)
        co_return fail(committed.error().message);

    const Git::MergeOutcome outcome = co_await Git::merge(worktree);
    if (outcome.kind == Git::MergeOutcome::Kind::failed)
        co_return say(localized("Il merge non è riuscito: ", "The merge failed: ") + outcome.reason,
                      "error: " + outcome.reason);
    if (outcome.kind == Git::MergeOutcome::Kind::conflicts) {
        const QString line =
            localized("Ci sono conflitti: ho annullato il merge, le modifiche restano in %1.",
                      "There are conflicts: I aborted the merge, the changes stay in %1.")
                .arg(worktree.branch);
        io_.earcon("Basso");
        io_.model().notch().showToast(
            {.text = line, .symbol = "exclamationmark.triangle.fill", .isError = true}, 5s);
        co_return say(line, "conflict");
    }
    co_await worktrees_.retire(worktree, outcome.commit);
    io_.confirm(localized("Fatto: ho unito %1 nel progetto.", "Done: merged %1 into the project.")
                    .arg(worktree.branch),
                "arrow.triangle.merge", Announce::yes);
    co_return DeedOutcome{"merged"};
}

/// The next command is about the project into which the work was merged: about the job that has
/// worked there meanwhile, as the merged one has nothing left to tell or commit.
void GitSkill::focusOnCheckout(const JobPointer &merged) {
    if (io_.model().notch().showsCard())
        return;
    int id = merged->id;
    for (const JobPointer &job : jobs_.jobs())
        if (job->gitBase && job->gitRoot == merged->gitRoot && !job->worktree && !job->isMerged)
            id = job->id;
    board_.focus(id);
}

DeedOutcome GitSkill::say(const QString &line, const QString &outcome) {
    io_.speak(line, SpeechKind::answer);
    return {outcome};
}

DeedOutcome GitSkill::fail(const QString &reason) {
    io_.earcon("Basso");
    io_.model().notch().showToast({.text = reason, .symbol = "xmark", .isError = true}, 4s);
    return say(localized("Git ha dato un errore: ", "Git failed: ") + reason, "error: " + reason);
}

} // namespace vebo
