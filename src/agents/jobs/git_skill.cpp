#include "agents/jobs/git_skill.h"

#include <algorithm>

#include "agents/jobs/job_changes.h"
#include "agents/projects/diff_summary.h"
#include "agents/projects/git.h"
#include "agents/projects/project_registry.h"
#include "base/characters.h"
#include "base/text.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "system/process/cli_environment.h"

namespace vebo {

namespace {

using JobChanges::workingCopy;

QString projectName(const Job &job) {
    return job.project ? job.project->name : workingCopy(job).section('/', -1);
}

/// The jobs that have worked in the folder of the first one, up to that one.
QList<JobPointer> takeOneFolder(QList<JobPointer> &jobs) {
    const JobPointer first = jobs.first();
    QList<JobPointer> taken;
    for (const JobPointer &job : QList(jobs))
        if (job->id <= first->id && workingCopy(*job) == workingCopy(*first)) {
            taken.append(job);
            jobs.removeOne(job);
        }
    return taken;
}

Task<QString> branchName(QString folder) {
    co_return (co_await Git::branch(folder)).value_or("HEAD");
}

} // namespace

GitSkill::GitSkill(Clock &clock, SkillIO &io, JobManager &jobs, JobBoard &board,
                   JobWorktrees &worktrees, UncommittedWork &work, Brain &brain, Helpers helpers)
    : clock_(clock)
    , io_(io)
    , jobs_(jobs)
    , board_(board)
    , work_(work)
    , brain_(brain)
    , helpers_(std::move(helpers))
    , merging_(io, jobs, board, worktrees, helpers_.confirm, commands_) {}

Task<DeedOutcome> GitSkill::handle(GitCommand command, std::optional<QString> project,
                                   Announce announce) {
    const std::optional<Topic> topic = topicOf(project);
    std::optional<TaskQueue::Place> place;
    if (command != GitCommand::summary && command != GitCommand::show) {
        const Completion<> stopped = heldUp_.isEmpty() ? Completion<>() : stop_;
        if (!heldUp_.isEmpty())
            io_.speak(heldUp_, SpeechKind::answer);
        co_await place.emplace(commands_).first();
        if (stopped.isComplete()) // with what it has waited for
            co_return DeedOutcome{"stopped by the user", {}, DeedOutcome::Kind::refused};
    }
    if (project && !topic)
        co_return voice_.say(localized("Non trovo «%1».", "Can't find “%1”.").arg(*project),
                             "no such project");
    const QList<JobPointer> jobs = jobsAbout(topic);
    if (command == GitCommand::merge && (!jobs.isEmpty() || merging_.hasEarlierWork(topic)))
        co_return co_await merging_.mergeNext(topic, jobs);
    const bool isForBoth = command == GitCommand::commitAndPush;
    if (isForBoth && !jobs.isEmpty())
        if (const DeedOutcome first = co_await commit(jobs); first.kind != DeedOutcome::Kind::done)
            co_return first;
    if (topic && (isForBoth || command == GitCommand::push || command == GitCommand::pr)) {
        const JobPointer job = jobs.value(0);
        const QString folder = job && job->id == topic->id ? workingCopy(*job) : topic->folder;
        if (co_await Git::head(folder))
            co_return co_await askToPush(folder, topic->project, command);
    }
    if (jobs.isEmpty())
        co_return co_await sayNothingThere(topic);
    switch (command) {
    case GitCommand::summary:
        co_return co_await summarize(jobs.first(), announce);
    case GitCommand::show:
        co_return co_await show(jobs.first());
    case GitCommand::commit:
        co_return co_await commit(jobs);
    case GitCommand::undo:
        co_return co_await undo(jobs.first());
    case GitCommand::push:
    case GitCommand::commitAndPush:
    case GitCommand::pr:
    case GitCommand::merge:
        co_return co_await sayNothingThere(topic);
    }
    Q_UNREACHABLE();
}

std::optional<JobBoard::Topic> GitSkill::topicOf(const std::optional<QString> &project) {
    if (!project) {
        if (const auto topic = board_.topic())
            return topic;
        const QList<JobPointer> jobs = work_.jobs(); // of before Vebo's start
        const auto &last = jobs.isEmpty() ? std::nullopt : jobs.last()->project;
        return last ? std::optional(Topic{last->name, last->path}) : std::nullopt;
    }
    const auto named = ProjectRegistry::find(*project, io_.model().jobs().projects());
    if (!named)
        return std::nullopt;
    if (board_.topic().value_or(Topic()).folder != named->path)
        board_.mention(*named);
    return board_.topic();
}

/// The one spoken of comes first, then the newest.
QList<JobPointer> GitSkill::jobsAbout(const std::optional<Topic> &topic) const {
    QList<JobPointer> jobs;
    for (const JobPointer &job : work_.jobs())
        if (job->gitBase && topic && topic->holds(*job))
            jobs.insert(!jobs.isEmpty() && jobs.first()->id == topic->id ? 1 : 0, job);
    return jobs;
}

Task<DeedOutcome> GitSkill::sayNothingThere(std::optional<Topic> topic) {
    if (!topic || !co_await Git::root(topic->folder))
        co_return voice_.say(localized("Non trovo un lavoro su un progetto git.",
                                       "I can't find a job on a git project."),
                             "no git job");
    const QString line =
        co_await Git::head(topic->folder)
            ? localized("In %1 non so quali modifiche sono di un agente.",
                        "In %1 I can't tell which changes are an agent's.")
            : localized("%1 non ha ancora nessun commit.", "%1 has no commit yet.");
    co_return voice_.say(line.arg(topic->project), "no git job");
}

/// Up to now, or until another job has begun on the same files or Vebo has ended.
Task<Result<DiffStats>> GitSkill::changesOf(JobPointer job) {
    for (const JobPointer &other : work_.jobs())
        if (job->diff &&
            (job->id < 0 || (other->id > job->id && workingCopy(*other) == workingCopy(*job))))
            return ready(Result<DiffStats>(*job->diff));
    return JobChanges::stats(job);
}

Task<DeedOutcome> GitSkill::summarize(JobPointer job, Announce announce) {
    const Result<DiffStats> stats = co_await changesOf(job);
    if (!stats)
        co_return voice_.fail(stats.error().message);
    const QString spoken = DiffSummary::spoken(*stats, userLanguage());
    if (announce == Announce::yes)
        io_.speak(spoken, SpeechKind::answer);
    co_return DeedOutcome{DiffSummary::observation(*stats, projectName(*job), userLanguage()),
                          spoken};
}

Task<DeedOutcome> GitSkill::show(JobPointer job) {
    const QString base = co_await JobChanges::base(job);
    const Result<QString> text = co_await Git::diffText(workingCopy(*job), base);
    if (!text)
        co_return voice_.fail(text.error().message);
    AppModel &model = io_.model();
    const QString nothing = DiffSummary::spoken({}, userLanguage());
    model.jobs().setDiffLines(DiffSummary::lines(text->isEmpty() ? nothing : *text, 400));
    model.jobs().setDiffTitle(localized("Modifiche · ", "Changes · ") + projectName(*job));
    model.notch().open(NotchPage::diff);
    co_return DeedOutcome{"diff shown"};
}

/// The last work that there is in the folder of this job, since it may build on what was before.
Task<Result<QStringList>> GitSkill::takeBack(JobPointer job) {
    const JobPointer asked = job;
    for (const JobPointer &other : work_.jobs()) {
        if (workingCopy(*other) != workingCopy(*asked))
            continue;
        if (jobs_.isAtWork(*other))
            co_return failure(Error::Code::refused,
                              localized("%1 sta ancora lavorando lì: prima fermalo.",
                                        "%1 is still working there: stop it first.")
                                  .arg(displayName(other->agent)));
        if (other->diff && !other->diff->files.isEmpty())
            job = other;
    }
    const JobChanges::TakenBack done = CO_TRY(co_await JobChanges::takeBack(job));
    if (done.paths.isEmpty())
        co_return failure(Error::Code::notFound, localized("In %1 non c'è niente da annullare.",
                                                           "There's nothing to undo in %1.")
                                                     .arg(projectName(*job)));
    work_.note(job);
    io_.history().add(
        {History::Kind::deed, job->run->title(), [this, job, done]() -> Task<Result<>> {
             CO_TRY(co_await JobChanges::putBack(job, done));
             work_.note(job);
             co_return Result<>();
         }});
    co_return done.paths;
}

void GitSkill::noteWork(const JobPointer &job) {
    if (job->diff && !job->diff->files.isEmpty())
        io_.history().add({History::Kind::job, job->run->title(), [this, job]() -> Task<Result<>> {
                               const TaskQueue::Place place(commands_);
                               co_await place.first();
                               CO_TRY(co_await takeBack(job));
                               co_return Result<>();
                           }});
}

Task<DeedOutcome> GitSkill::undo(JobPointer job) {
    const QString project = projectName(*job);
    const auto paths = co_await takeBack(job);
    if (!paths) {
        io_.speak(paths.error().message, SpeechKind::answer);
        co_return DeedOutcome::failed(paths.error().message,
                                      DeedOutcome::kindOf(paths.error().code));
    }
    io_.confirm(localized("Annullato in %1: %2.", "Undone in %1: %2.")
                    .arg(project, paths->mid(0, 3).join(", ") + (paths->size() > 3 ? "…" : "")),
                "arrow.uturn.backward", Announce::yes);
    co_return DeedOutcome{"undone: " + paths->join(", ")};
}

/// First what was spoken of; what is left, the next time.
Task<DeedOutcome> GitSkill::commit(QList<JobPointer> jobs) {
    const QString project = projectName(*jobs.first());
    jobs.removeIf([&, first = jobs.first()](const JobPointer &job) {
        return job != first && jobs_.isAtWork(*job);
    });
    while (!jobs.isEmpty()) {
        const QList<JobPointer> here = takeOneFolder(jobs);
        QList<JobPointer> authors = here;
        const auto files = co_await uncommitted(authors);
        if (!files)
            co_return voice_.fail(files.error().message);
        if (files->isEmpty())
            continue;
        const QString message = co_await commitMessage(authors.first(), *files);
        stop_ = {};
        const ProcessResult result = co_await untilHooksAreThrough(
            Git::commit(*files, workingCopy(*here.first()), message, stop_),
            localized("In %1 un hook controlla ancora il commit: di' «ferma» per interromperlo.",
                      "In %1 a hook is still checking the commit: say “stop” to end it.")
                .arg(project));
        if (result.status != 0 && stop_.isComplete())
            co_return tellStopped(localized("Fermato: in %1 non c'è nessun commit nuovo.",
                                            "Stopped: there's no new commit in %1.")
                                      .arg(project));
        if (result.status != 0)
            co_return voice_.fail(Git::reason(result));
        for (const JobPointer &job : here) { // later summaries count from here
            job->diff = DiffStats();
            co_await JobChanges::noteStart(job);
            work_.note(job);
        }
        io_.confirm(localized("Commit fatto in %1: ", "Committed in %1: ").arg(project) + message,
                    "checkmark.seal.fill", Announce::yes);
        co_return DeedOutcome{"committed: " + message};
    }
    co_return voice_.say(
        localized("In %1 non c'è niente da committare.", "There's nothing to commit in %1.")
            .arg(project),
        "nothing to commit");
}

Task<ProcessResult> GitSkill::untilHooksAreThrough(Task<ProcessResult> command, QString line) {
    const DelayedCall notice = clock_.after(3s, [this, line] {
        heldUp_ = line;
        io_.confirm(line, "hourglass", Announce::yes);
    });
    const ProcessResult result = co_await command;
    heldUp_.clear();
    co_return result;
}

DeedOutcome GitSkill::tellStopped(const QString &line) {
    io_.speak(line, SpeechKind::answer);
    return {"stopped by the user", {}, DeedOutcome::Kind::refused};
}

bool GitSkill::stop() {
    if (heldUp_.isEmpty())
        return false;
    stop_.complete();
    return true;
}

/// The changes of these jobs that neither an agent nor the user has committed since. Leaves only
/// the jobs that have some.
Task<Result<QList<FileChange>>> GitSkill::uncommitted(QList<JobPointer> &jobs) {
    const QList<FileChange> all =
        CO_TRY(co_await Git::stats(workingCopy(*jobs.first()), {"HEAD"})).files;
    QList<FileChange> files;
    for (const JobPointer &job : QList(jobs)) {
        const DiffStats ofJob = CO_TRY(co_await changesOf(job));
        bool hasSome = false;
        for (const FileChange &file : all) {
            if (std::ranges::count(ofJob.files, file.path, &FileChange::path) == 0)
                continue;
            hasSome = true;
            if (!files.contains(file))
                files.append(file);
        }
        if (!hasSome)
            jobs.removeOne(job);
    }
    co_return files;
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

Task<DeedOutcome> GitSkill::askToPush(QString folder, QString project, GitCommand command) {
    if (command == GitCommand::pr && (co_await CLIEnvironment::find("gh")).isEmpty())
        co_return voice_.fail("gh not installed");
    const Source source{folder, project, co_await branchName(folder)};
    const QString question =
        command == GitCommand::pr
            ? localized("Faccio il push di %1 di %2 e apro una pull request? Di' «confermo».",
                        "Push %1 of %2 and open a pull request? Say “confirm”.")
            : localized("Faccio il push di %1 di %2 su origin? Di' «confermo».",
                        "Push %1 of %2 to origin? Say “confirm”.");
    helpers_.confirm(question.arg(source.branch, project),
                     [=, this] { return push(source, command); });
    co_return DeedOutcome{"waiting for confirmation"};
}

Task<> GitSkill::push(Source source, GitCommand command) {
    if (co_await branchName(source.folder) != source.branch) { // the user has confirmed another one
        co_await askToPush(source.folder, source.project, command);
        co_return;
    }
    stop_ = {};
    const ProcessResult pushed = co_await untilHooksAreThrough(
        Git::push(source.folder, stop_),
        localized("Il push di %1 è ancora in corso: di' «ferma» per interromperlo.",
                  "The push of %1 is still under way: say “stop” to end it.")
            .arg(source.project));
    if (pushed.status != 0 && stop_.isComplete())
        tellStopped(localized("Fermato: non ho fatto il push.", "Stopped: nothing was pushed."));
    else if (pushed.status != 0)
        voice_.fail(Git::reason(pushed));
    else if (command == GitCommand::pr)
        co_await openPullRequest(source.folder);
    else
        io_.confirm(localized("Push fatto.", "Pushed."), "arrow.up.circle.fill", Announce::yes);
}

Task<> GitSkill::openPullRequest(QString folder) {
    const Result<QString> output = Git::outputOf(co_await Git::pullRequest(folder));
    if (!output) {
        voice_.fail(output.error().message);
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

} // namespace vebo
