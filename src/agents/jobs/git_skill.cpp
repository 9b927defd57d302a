/*
 * Turns what the user says about git into a command on the agents' work, and tells how it went.
 * handle() lets find() settle the project, queues whatever isn't a mere look, and carryOut() picks
 * the jobs and the way to go. Commits are made here; pushes, merges and undos go to sending_,
 * merging_ and undo_. The topic on board_ is shared state: looking up a project may move it, and
 * the next wish without a name starts from there. noteWork() has to hear of a job's end, or a
 * commit promised by commitWhenDone() doesn't come.
 */
#include "agents/jobs/git_skill.h"

#include <algorithm>

#include "agents/jobs/job_changes.h"
#include "agents/projects/diff_summary.h"
#include "agents/projects/git.h"
#include "agents/projects/git_snapshots.h"
#include "agents/projects/project_registry.h"
#include "base/characters.h"
#include "base/fenced_text.h"
#include "base/text.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"

namespace vebo {

using JobChanges::projectName;
using JobChanges::workingCopy;

// hooks_ and commands_ are declared ahead of the members that are given them here, and have to
// stay so. Merging gets the confirmation where a yes is enough; sending and undoing get the
// stricter one.
GitSkill::GitSkill(SkillIO &io, JobManager &jobs, JobBoard &board, JobWorktrees &worktrees,
                   JobRecords &records, Brain &brain, const Helpers &helpers)
    : io_(io)
    , jobs_(jobs)
    , board_(board)
    , records_(records)
    , brain_(brain)
    , sending_(io, hooks_, helpers.confirm, helpers.open)
    , merging_(io, jobs, board, worktrees, hooks_, commands_, helpers.confirmWithYes)
    , undo_(io, jobs, records, commands_, helpers.confirm) {}

Task<DeedOutcome> GitSkill::handle(deed::Git wanted, Announce announce) {
    const auto found = co_await find(wanted, {});
    if (!found)
        co_return found.error();
    const std::optional<Topic> topic = topicOf(found->project);
    std::optional<TaskQueue::Place> place;
    // A summary and a diff change nothing, so they don't queue and can be had while a commit hangs
    // in a hook. The place is held in this scope until carryOut() has returned.
    if (wanted.command != GitCommand::summary && wanted.command != GitCommand::show) {
        // Asked before the wait, because afterwards the command that was in the way is gone. If
        // the user says "push" while a commit hangs and then "stop", the signal is complete once
        // the turn comes, and the push is dropped along with the commit.
        const auto stopped = hooks_.tell();
        co_await place.emplace(commands_).first();
        if (stopped && stopped->isComplete()) // with what it has waited for
            co_return DeedOutcome{"stopped by the user", {}, DeedOutcome::Kind::refused};
    }
    const Result<DeedOutcome> outcome = co_await carryOut(wanted, topic, announce);
    co_return outcome ? *outcome : voice_.fail(outcome.error());
}

// Names the project of a wish that has none, by looking at the jobs: first whether they may lie
// outside the last topic, then which of them have open work, then the best of those. Waits for the
// records first, as the choice rests on them.
Task<std::expected<deed::Git, DeedOutcome>> GitSkill::find(deed::Git wish, QString /*said*/) {
    co_await records_.restored();
    const auto last = board_.topic();
    const bool mayBeElsewhere =
        !wish.project && (!wish.agent.isEmpty() || jobsAbout(last, {}).isEmpty());
    QList<JobPointer> jobs = records_.jobs();
    // Without an agent's name just a merge looks elsewhere, and then among jobs with a worktree.
    // With a name, that agent's jobs count if they have a project.
    jobs.removeIf([&](const JobPointer &job) {
        return wish.agent.isEmpty() ? wish.command != GitCommand::merge || !job->worktree
                                    : !job->project || wish.agent != enumName(job->agent);
    });
    if (mayBeElsewhere && !jobs.isEmpty()) {
        const QList<JobPointer> open = co_await work_.stillOpen(jobs);
        const bool isSent = wish.command == GitCommand::push || wish.command == GitCommand::pr;
        const bool isHere = std::ranges::any_of(
            jobs, [&](const JobPointer &job) { return last && last->holds(*job); });
        const bool onlyTells =
            wish.command == GitCommand::summary || wish.command == GitCommand::show;
        // The last job is the newest. If nothing of it is open any more, an undo shouldn't slip
        // back to some older job that happens to have open work.
        const bool isOldUndo = wish.command == GitCommand::undo && !open.contains(jobs.last());
        // Decides whether to narrow the choice to jobs with open work. A push or pull request does
        // so if the last topic has nothing to push, a summary or diff does so anyway, and the rest
        // do so if none of the jobs belongs to the last topic.
        const bool isMeant = isSent ? !co_await work_.nextToPush(jobsAbout(last, wish.agent))
                                    : onlyTells || (!isHere && !isOldUndo);
        if (isMeant && !open.isEmpty())
            jobs = open;
        // Tuples compare from left to right: in the last topic, then not at work, then the higher
        // id. Outside the topic, job 7 at work and job 5 at rest give (false, false, 7) and
        // (false, true, 5), so job 5 is taken. The list can't be empty here, which the dereference
        // relies on.
        wish.project = projectName(**std::ranges::max_element(jobs, {}, [&](const auto &job) {
            // There, if it has worked there, else where the newest has ended
            return std::tuple(last && last->holds(*job), !jobs_.isAtWork(*job), job->id);
        }));
    }
    const auto topic = topicOf(wish.project);
    if (wish.project && !topic)
        co_return std::unexpected(
            io_.failed(localized("Non trovo «%1».", "Can't find “%1”.").arg(*wish.project),
                       Error::Code::notFound));
    // Neither a name nor a last topic: the wish goes back as it came, and carryOut() will find no
    // jobs for it.
    if (!topic)
        co_return wish;
    wish.project = topic->project;
    const auto open = co_await work_.withWork(jobsAbout(topic, wish.agent));
    if (!wish.agent.isEmpty() && !open.isEmpty())
        board_.mention(open.first()->id); // so that "continue" means that agent
    // An undo without a name gets the agent of the first job with open work.
    if (wish.command == GitCommand::undo && !open.isEmpty())
        wish.agent = enumName(open.first()->agent);
    wish.found.identifiers = co_await filesOf(wish.command, open, topic->folder);
    co_return wish;
}

/// Which it would commit, publish or take back
Task<QStringList> GitSkill::filesOf(GitCommand command, QList<JobPointer> jobs, QString folder) {
    using enum GitCommand;
    QStringList files; // those first that the user may not think of
    // Unpushed files go in ahead of uncommitted ones, and removing duplicates keeps the first of
    // each: a, b unpushed and b, c uncommitted give a, b, c. Where a lookup of jobs' changes
    // fails, it adds no files.
    if (command == push || command == commitAndPush)
        files = co_await Git::unpushed(folder);
    if ((command == commit || command == commitAndPush) && !jobs.isEmpty())
        files += (co_await work_.nextToCommit(jobs)).value_or(OpenWork::Uncommitted()).paths;
    if (command == undo)
        for (const JobPointer &job : (co_await undo_.latest(jobs)).value_or(QList<JobPointer>()))
            files +=
                (co_await JobChanges::find(job)).value_or(JobChanges::Whereabouts()).uncommitted;
    files.removeDuplicates();
    co_return files;
}

// A case that returns has dealt with the wish; one that breaks goes on to the sending below.
// Without jobs the switch is skipped, yet a push can still go out, since a branch may hold commits
// that no agent made.
GitSkill::Outcome GitSkill::carryOut(deed::Git wanted, std::optional<Topic> topic,
                                     Announce announce) {
    QList<JobPointer> jobs = co_await work_.withWork(jobsAbout(topic, wanted.agent));
    if (!jobs.isEmpty())
        switch (wanted.command) {
        case GitCommand::summary:
            co_return co_await summarize(jobs, *topic, wanted.agent, announce);
        case GitCommand::show:
            co_return co_await show(jobs);
        case GitCommand::undo:
            co_return co_await undo_.undo(jobs);
        case GitCommand::commit:
        case GitCommand::commitAndPush: {
            const auto next = CO_TRY(co_await work_.nextToCommit(jobs));
            const bool goesOn = wanted.command == GitCommand::commitAndPush;
            if (next.paths.isEmpty() && goesOn)
                break; // the agent may have committed it by itself
            const DeedOutcome done = co_await commit(next, *topic, goesOn);
            // Nothing is pushed after a commit that failed, was stopped or was turned down.
            if (done.kind != DeedOutcome::Kind::done || !goesOn)
                co_return done;
            // The push takes the whole branch, so the list is built anew for all agents and then
            // cut to the working copy of the commit. Jobs in other worktrees of the project stay
            // out.
            jobs = jobsAbout(topic, {}); // also what a job that goes on has just committed
            jobs.removeIf([folder = workingCopy(*next.authors.first())](const JobPointer &job) {
                return workingCopy(*job) != folder;
            });
            break;
        }
        case GitCommand::merge:
            co_return co_await merging_.mergeNext(jobs, co_await work_.withWork(records_.jobs()),
                                                  [=, this] { return whatIsLeft(*topic); });
        case GitCommand::push:
        case GitCommand::pr:
            // A push for a named agent with nothing to push may mean that its work isn't
            // committed. Then the user hears that, rather than that there is nothing there.
            if (wanted.agent.isEmpty() || co_await work_.nextToPush(jobs))
                break;
            if (const auto next = CO_TRY(co_await work_.nextToCommit(jobs)); !next.paths.isEmpty())
                co_return sayUncommitted(*next.authors.first());
            break;
        }
    const bool isSent = wanted.command == GitCommand::push || wanted.command == GitCommand::pr ||
                        wanted.command == GitCommand::commitAndPush;
    // A push needs a commit to send; a project without one gets its explanation from
    // sayNothingThere().
    if (topic && isSent && co_await Git::head(topic->folder))
        co_return co_await send(jobs, *topic, wanted);
    co_return co_await sayNothingThere(topic, wanted.agent);
}

/// "Commit and push" is then for this job.
DeedOutcome GitSkill::sayUncommitted(const Job &job) {
    board_.mention(job.id);
    return voice_.say(localized("Il lavoro di %1 non è ancora committato: di' «committa e pusha».",
                                "The work of %1 isn't committed yet: say “commit and push”.")
                          .arg(displayName(job.agent)),
                      "not committed yet");
}

// Finds the folder whose branch is to go out. A pull request takes the topic's folder, or the
// working copy of the job spoken of if that job heads the list. A push takes the next folder with
// work to push, and falls back to the topic's own if that is ahead and no agent was named.
Task<DeedOutcome> GitSkill::send(QList<JobPointer> jobs, Topic topic, deed::Git wanted) {
    QString folder = topic.folder;
    if (wanted.command == GitCommand::pr) {
        if (!jobs.isEmpty() && jobs.first()->id == topic.id)
            folder = workingCopy(*jobs.first());
    } else if (const auto next = co_await work_.nextToPush(jobs)) {
        folder = *next;
    } else if (!wanted.agent.isEmpty() || !co_await Git::isAhead(folder)) {
        co_return voice_.say(
            localized("In %1 non c'è niente da pushare.", "There's nothing to push in %1.")
                    .arg(topic.project) +
                co_await whatIsLeft(topic),
            "nothing to push");
    }
    // The folder counts as sent just when the callback says so: if the push can't even be asked
    // for, whatIsLeft() gets an empty one.
    co_return co_await sending_.ask(
        {folder, topic.project,
         [=, this](bool isSent) { return whatIsLeft(topic, isSent ? folder : QString()); }},
        wanted.command);
}

Task<QString> GitSkill::whatIsLeft(Topic topic, QString sent) {
    // With the id cleared, jobsAbout() puts no single job ahead of the others.
    topic.id = 0;
    co_return co_await toldOfOthers(topic.folder) +
        co_await work_.told(co_await work_.withWork(jobsAbout(topic, {})), sent);
}

/// A sentence on what else is uncommitted in that project
Task<QString> GitSkill::toldOfOthers(QString project) {
    // Folders are compared by their git root, so that a terminal opened in a subfolder belongs to
    // the project as well.
    const QString folder = (co_await Git::root(project)).value_or(project);
    if (!co_await work_.holdsOthers(folder))
        co_return QString();
    // Walks a copy, as the board's list may change while the loop waits for git.
    for (const JobBoard::Terminal &terminal : QList(board_.terminals()))
        if (co_await Git::root(terminal.folder) == folder)
            co_return localized(" Ci sono altre modifiche, forse di %1 nel terminale.",
                                " There are other changes, perhaps by %1 in the terminal.")
                .arg(displayName(terminal.run->target()));
    co_return localized(" Ci sono altre modifiche, che nessun agente avviato da me ha fatto.",
                        " There are other changes, which no agent that I started has made.");
}

// Without a name the last topic holds. A name that isn't among the known projects gives nullopt,
// which find() reports. A named project in another folder becomes the topic on the board, so that
// the next wish can do without its name; in the same folder the topic is left alone and keeps its
// job.
std::optional<JobBoard::Topic> GitSkill::topicOf(const std::optional<QString> &project) {
    const auto last = board_.topic();
    if (!project || (last && last->project == *project))
        return last;
    const auto named = ProjectRegistry::find(*project, io_.model().jobs().projects());
    if (!named)
        return std::nullopt;
    if (last.value_or(Topic()).folder != named->path)
        board_.mention(*named);
    return board_.topic();
}

/// The one spoken of comes first, then the newest.
QList<JobPointer> GitSkill::jobsAbout(const std::optional<Topic> &topic,
                                      const QString &agent) const {
    QList<JobPointer> jobs;
    // The records run from old to new, so putting each job in front turns them round. Once the job
    // spoken of is in front, later ones go in behind it: with jobs 1, 2, 3 and the topic on 2 the
    // list grows as 1, then 2 1, then 2 3 1. Jobs without a git base are left out.
    for (const JobPointer &job : records_.jobs())
        if (job->gitBase && topic && topic->holds(*job) &&
            (agent.isEmpty() || agent == enumName(job->agent)))
            jobs.insert(!jobs.isEmpty() && jobs.first()->id == topic->id ? 1 : 0, job);
    return jobs;
}

Task<DeedOutcome> GitSkill::sayNothingThere(std::optional<Topic> topic, QString agent) {
    QString line = localized("Non trovo un lavoro su un progetto git.",
                             "I can't find a job on a git project.");
    // Goes from the plainest reason to the vaguest, and the order matters: without a repository or
    // a commit, the later questions make no sense. If the uncommitted files can't be read, the
    // fallback is a list with one entry, so that a failure isn't taken for "everything is
    // committed".
    if (topic && !co_await Git::root(topic->folder))
        line = localized("%1 non usa git.", "%1 doesn't use git.");
    else if (topic && !co_await Git::head(topic->folder))
        line = localized("%1 non ha ancora nessun commit.", "%1 has no commit yet.");
    else if (const auto named = enumFromName<AITarget>(agent); topic && named)
        line = localized("In %1 non so di modifiche di ", "In %1 I know of no changes by ") +
               displayName(*named) + '.';
    else if (topic &&
             (co_await Git::uncommitted(topic->folder)).value_or(QStringList("")).isEmpty())
        line = localized("In %1 è tutto committato.", "In %1 everything is committed.");
    else if (topic)
        line = localized("In %1 non so quali modifiche sono di un agente.",
                         "In %1 I can't tell which changes are an agent's.");
    // Without a topic the line has no place for a name.
    co_return voice_.say(topic ? line.arg(topic->project) : line, "no git job");
}

GitSkill::Outcome GitSkill::summarize(QList<JobPointer> jobs, Topic topic, QString agent,
                                      Announce announce) {
    using State = OpenWork::Changes::State;
    // Gathers the files by state, over all the jobs, so that each state is spoken of once however
    // many jobs have a share in it.
    std::map<State, DiffStats> all;
    for (const OpenWork::Changes &work : CO_TRY(co_await work_.changes(jobs)))
        for (const FileChange &file : work.stats.files)
            all[work.state].addEarlier(file);
    // Looking up a state that is missing puts an empty entry in the map, so the lookups below need
    // no check.
    const DiffStats open = all[State::uncommitted];
    QStringList spoken;
    for (const auto &[state, heading] :
         {std::pair(State::uncommitted, Text()),
          {State::unmerged, {"Da unire: ", "Still to be merged: "}},
          {State::committed, {"Già committato: ", "Committed already: "}}})
        if (!all[state].files.isEmpty())
            spoken += localized(heading) + DiffSummary::spoken(all[state], userLanguage());
    // With no changes at all, the empty statistics still give a sentence to say.
    if (spoken.isEmpty())
        spoken += DiffSummary::spoken({}, userLanguage());
    const QString others = co_await toldOfOthers(topic.folder);
    const QString told =
        (agent.isEmpty() ? QString() : "In " + topic.project + ": ") + spoken.join(' ') + others;
    if (announce == Announce::yes)
        io_.speak(told, SpeechKind::answer);
    const DiffStats changes{open.files + all[State::unmerged].files + all[State::committed].files};
    // The first text is the fuller one, with what the server lacks; the second is what was or
    // would be spoken.
    co_return DeedOutcome{
        DiffSummary::observation(changes, topic.project, userLanguage()) + others + '\n' +
            co_await missingOnServer(jobs, topic, agent, textsOf(open.files, &FileChange::path)),
        told};
}

/// For a brain that is asked whether all is pushed
Task<QString> GitSkill::missingOnServer(QList<JobPointer> jobs, Topic topic, QString agent,
                                        QStringList uncommitted) {
    QString told;
    if (!uncommitted.isEmpty())
        told = localized("Non committato, quindi non sul server: %1. ",
                         "Uncommitted, and so not on the server: %1. ")
                   .arg(uncommitted.join(", "));
    // Without a server there is nothing to compare with, so the answer ends here, after the
    // uncommitted files.
    if (!co_await Git::hasServer(topic.folder))
        co_return told + localized("Il progetto non ha un server.", "The project has no server.");
    QStringList missing;
    if (agent.isEmpty())
        missing = co_await Git::unpushed(topic.folder);
    // A job may have its own worktree with its own branch, so its committed files are checked
    // against what is unpushed there. A file counts if it is in both lists; what others have left
    // unpushed isn't blamed on the job.
    for (const JobPointer &job : jobs) {
        const QStringList here = co_await Git::unpushed(workingCopy(*job));
        for (const QString &path :
             (co_await JobChanges::find(job)).value_or(JobChanges::Whereabouts()).committed)
            if (here.contains(path))
                missing += path;
    }
    // The same file can come from the project's folder and from several jobs.
    missing.removeDuplicates();
    co_return told + (missing.isEmpty()
                          ? localized("Quello che è committato è sul server.",
                                      "What is committed is on the server.")
                          : localized("Committato, ma non sul suo ramo del server: ",
                                      "Committed, but not on its branch of the server: ") +
                                missing.join(", "));
}

// Joins the diffs of the jobs into one text; one that can't be had is left out. Expects at least
// one job, whose project gives the title, as carryOut() sees to.
GitSkill::Outcome GitSkill::show(QList<JobPointer> jobs) {
    QString text;
    for (const OpenWork::Changes &work : CO_TRY(co_await work_.changes(jobs)))
        if (const QStringList paths = textsOf(work.stats.files, &FileChange::path);
            !paths.isEmpty())
            text += (co_await Git::diffText(work.from, work.to, paths, work.folder)).value_or("");
    if (text.isEmpty())
        text = DiffSummary::spoken({}, userLanguage());
    AppModel &model = io_.model();
    // Lines and title are set before the page opens, so that it doesn't come up with an earlier
    // diff.
    model.jobs().setDiffLines(DiffSummary::lines(text, 400));
    model.jobs().setDiffTitle(localized("Modifiche · ", "Changes · ") + projectName(*jobs.first()));
    model.notch().open(NotchPage::diff);
    co_return DeedOutcome{"diff shown"};
}

// Just notes the project's name here; noteWork() makes the commit. The wish is for the whole
// project, though the answer names the first agent found at work there.
bool GitSkill::commitWhenDone(const std::optional<QString> &project) {
    const auto topic = topicOf(project);
    for (const JobPointer &job : jobs_.jobs())
        if (topic && jobs_.isAtWork(*job) && topic->holds(*job)) {
            commitsWhenDone_.insert(topic->project);
            voice_.say(localized("Ok: quando %1 ha finito faccio il commit in %2.",
                                 "Okay: when %1 is done I'll commit in %2.")
                           .arg(displayName(job->agent), topic->project),
                       {});
            return true;
        }
    return false;
}

void GitSkill::noteWork(const JobPointer &job) {
    const QString project = projectName(*job);
    // With two agents in the project, the end of the first leaves the promise standing and the end
    // of the second redeems it. The job that has ended must no longer count as at work by now.
    const bool goesOn = std::ranges::any_of(jobs_.jobs(), [&](const JobPointer &other) {
        return jobs_.isAtWork(*other) && projectName(*other) == project;
    });
    // The order of the conditions matters: the promise is taken off the list once nobody works
    // there, even if the last job didn't end well. It is then dropped without a commit, and
    // doesn't wait for some later job.
    if (!goesOn && commitsWhenDone_.remove(project) && job->state == JobState::done) {
        // The commit below names no project, so the topic has to be this job first.
        board_.mention(job->id);
        committing_.start(handle({GitCommand::commit}, Announce::yes));
    }
    undo_.noteEnd(job);
}

Task<DeedOutcome> GitSkill::commit(OpenWork::Uncommitted work, Topic topic, bool isSentNext) {
    if (work.paths.isEmpty())
        co_return voice_.say(
            localized("In %1 non c'è niente da committare.", "There's nothing to commit in %1.")
                    .arg(topic.project) +
                co_await whatIsLeft(topic),
            "nothing to commit");
    // The first author stands for the whole commit: its working copy is where git runs, and its
    // prompt gives the message. With paths there has to be an author too.
    const JobPointer last = work.authors.first();
    const QString project = projectName(*last), folder = workingCopy(*last);
    const QString message = co_await commitMessage(last, work.paths);
    const QString held = co_await work_.toldOfCommit(work);
    const auto result = co_await hooks_.run(
        [=](const Completion<> &stop) { return Git::commit(work.paths, folder, message, stop); },
        localized("In %1 un hook controlla ancora il commit: di' «ferma» per interromperlo.",
                  "In %1 a hook is still checking the commit: say “stop” to end it.")
            .arg(project));
    // No result means that the user has stopped the hook, which is told apart from a commit that
    // git has refused.
    if (!result)
        co_return voice_.stopped(localized("Fermato: in %1 non c'è nessun commit nuovo.",
                                           "Stopped: there's no new commit in %1.")
                                     .arg(project));
    if (result->status != 0)
        co_return voice_.fail(Git::reason(*result));
    // Noted after git has succeeded, and for each author, as one commit can hold the work of
    // several jobs.
    for (const JobPointer &job : work.authors)
        co_await records_.noteCommit(job);
    QString more = held;
    // A detached HEAD: the commit is made, but no branch leads to it.
    if (co_await Git::branch(folder) == "HEAD")
        more += localized(" Lì non è attivo nessun branch: per ora il commit non è in nessuno.",
                          " No branch is checked out there, so none holds this commit yet.");
    // If a push follows, what is left is told after that one, or the user would hear it twice.
    if (!isSentNext)
        more += co_await whatIsLeft(topic);
    // What follows starts with a space, so a full stop is put in between if the message lacks one:
    // "Add tests" and " No branch is…" become "Add tests. No branch is…". With nothing to follow,
    // none is added.
    voice_.done(localized("Commit fatto in %1: ", "Committed in %1: ").arg(project) + message,
                more.isEmpty() || message.endsWith('.') ? more : '.' + more, "checkmark.seal.fill");
    co_return DeedOutcome{"committed: " + message};
}

Task<QString> GitSkill::commitMessage(JobPointer job, QStringList paths) {
    // The request is kept short: 300 characters of the prompt and the first 8 files, so a commit
    // of 20 files names 8 of them. If the brain gives no line, the message is made from the
    // prompt, and the commit goes ahead without it.
    const auto written = co_await brain_.line(
        {.request = "Write a git commit message: English, imperative mood, at most 60 characters, "
                    "no quotes, one line.\n" +
                    fenced("Task: " + firstCharacters(job->prompt, 300) +
                               "\nFiles: " + paths.mid(0, 8).join(", "),
                           Language::english),
         .maxTokens = 60,
         .patience = 5s});
    co_return written.value_or(DiffSummary::fallbackCommitMessage(job->prompt));
}

} // namespace vebo
