/*
 * Starts a job for each task of a plan whose project is found, and follows them as one group until
 * a single summary can be spoken. orchestrate() adds an entry per started job to `groups_`;
 * recordGroup() fills in the results, and when none is awaited any more it starts tell() and
 * forgets the group. Entries are found by project name and task text, not by a job's ID, so a
 * job's prompt has to stay exactly the text of its task.
 */
#include "agents/jobs/orchestrator.h"

#include <algorithm>

#include <QStringList>

#include "agents/projects/project_registry.h"
#include "base/text.h"
#include "language/agent_names.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"

namespace vebo {

namespace {

// Captures copies, so the predicate doesn't depend on the caller's strings. An entry with a result
// no longer matches: of two equal tasks, the first result goes to the first entry and the second
// to the other.
auto isAwaited(const std::optional<QString> &project, const QString &task) {
    return [=](const JobGroup::Entry &entry) {
        return !entry.result && entry.project == project && entry.task == task;
    };
}

} // namespace

bool JobGroup::awaits(const std::optional<QString> &project, const QString &task) const {
    return std::ranges::any_of(entries, isAwaited(project, task));
}

bool JobGroup::record(const std::optional<QString> &project, const QString &task,
                      const std::optional<Result> &result) {
    const auto entry = std::ranges::find_if(entries, isAwaited(project, task));
    if (entry == entries.end())
        return false;
    entry->result = result;
    // A job without a result is dropped from the group, which then neither waits for it nor counts
    // it.
    if (!result)
        entries.erase(entry);
    return true;
}

// Also true for a group without entries, which lets recordGroup() clear away one whose jobs were
// all dropped.
bool JobGroup::isComplete() const {
    return std::ranges::all_of(entries,
                               [](const Entry &entry) { return entry.result.has_value(); });
}

QString JobGroup::summary(Language language) const {
    const Text heading = entries.size() == 1
                             ? Text{"Fatto: 1 lavoro.", "Done: 1 job."}
                             : Text{"Tutto fatto: %1 lavori.", "All done: %1 jobs."};
    // With two entries, one of them failed, this gives "All done: 2 jobs. web: done. api: problem,
    // tests fail."
    QStringList sentences{heading.in(language).replace("%1", QString::number(entries.size()))};
    for (const Entry &entry : entries) {
        QString outcome;
        if (!entry.result)
            outcome = Text{"ancora al lavoro", "still working"}.in(language);
        else if (!entry.result->isFailure)
            outcome = Text{"fatto", "done"}.in(language);
        else
            outcome = Text{"problema, ", "problem, "}.in(language) + entry.result->text;
        sentences.append(entry.project + ": " + outcome + '.');
    }
    return sentences.join(' ');
}

namespace {

// If the agent named isn't among the able ones, the first able one takes the task; the start line
// tells which it is. Nothing is given when none is able.
std::optional<AITarget> agentFor(const deed::Orchestrate::Task &task, const QList<AITarget> &able) {
    const auto named = agentOfProgram(task.agent);
    if (named && able.contains(*named))
        return named;
    return able.isEmpty() ? std::nullopt : std::optional(able.first());
}

QString startLine(const QStringList &started, const QStringList &missing) {
    QStringList sentences;
    if (started.size() == 1)
        sentences.append(localized("Parto con un lavoro: %1. Ti avviso quando finisce.",
                                   "Starting one job: %1. I'll tell you when it finishes.")
                             .arg(started.first()));
    else if (!started.isEmpty())
        sentences.append(
            localized("Parto con %1 lavori in parallelo: %2. Ti avviso quando finiscono.",
                      "Starting %1 jobs in parallel: %2. I'll tell you when they finish.")
                .arg(QString::number(started.size()), started.join(", ")));
    if (!missing.isEmpty())
        sentences.append(localized("Non trovo: %1.", "Can't find: %1.").arg(missing.join(", ")));
    return sentences.join(' ');
}

// A job without a project matches no entry, as each entry has a project's name.
std::optional<QString> projectName(const JobRequest &job) {
    return job.project ? std::optional(job.project->name) : std::nullopt;
}

} // namespace

DeedOutcome Orchestrator::orchestrate(const deed::Orchestrate &plan, const QList<AITarget> &able,
                                      const Submit &submit, Announce announce) {
    JobGroup group{.notifyEach = plan.notifyEach};
    QStringList started, missing;
    for (const deed::Orchestrate::Task &task : plan.tasks) {
        const auto project = ProjectRegistry::find(task.project, io_.model().jobs().projects());
        if (!project) {
            missing.append(task.project);
            continue;
        }
        const auto agent = agentFor(task, able);
        // This happens only when `able` is empty, so it strikes at the first task whose project is
        // found, before anything was submitted.
        if (!agent) {
            const QStringList agents = displayNames(AgentKind::coding);
            const QString none = localized("Né %1 sono pronti: non posso far partire i lavori.",
                                           "Neither %1 is ready: I can't start the jobs.")
                                     .arg(agents.join(localized(" né ", " nor ")));
            io_.speak(none, SpeechKind::answer);
            return DeedOutcome::failed(none);
        }
        submit(*agent, *project, task.task);
        // The same name and text that recordGroup() and isQuiet() later compare with the job's
        // request.
        group.entries.append({project->name, task.task});
        started.append(project->name + localized(" con ", " with ") + displayName(*agent));
    }
    // A group without entries would never be found by a job's end, and so would never be removed.
    if (!started.isEmpty())
        groups_.append(group);

    const QString line = startLine(started, missing);
    // Without an announcement the jobs started are shown but not spoken; just the projects that
    // weren't found are read out. The outcome returned holds the full line either way.
    if (announce == Announce::no)
        io_.model().notch().showToast({line, "square.stack.3d.up.fill"}, 6s);
    // A brain that has announced the jobs is wrong about those that don't start.
    const QString news = startLine(announce == Announce::yes ? started : QStringList(), missing);
    if (!news.isEmpty())
        io_.speak(news, SpeechKind::routing);
    return started.isEmpty() ? DeedOutcome::failed(line, DeedOutcome::Kind::notFound)
                             : DeedOutcome{line};
}

// Has to be asked before recordGroup() gets the job's result, because after that its entry is no
// longer awaited.
bool Orchestrator::isQuiet(const JobRequest &job) const {
    return std::ranges::any_of(groups_, [&](const JobGroup &group) {
        return !group.notifyEach && group.awaits(projectName(job), job.prompt);
    });
}

void Orchestrator::recordGroup(const JobRequest &job,
                               const std::optional<JobGroup::Result> &result) {
    // The search itself records the result: record() changes the group that it matches, and the
    // search stops there, so one result never fills entries in two groups.
    const auto group = std::ranges::find_if(
        groups_, [&](JobGroup &one) { return one.record(projectName(job), job.prompt, result); });
    if (group == groups_.end() || !group->isComplete())
        return;
    // The summary is made before the group is erased. A group whose jobs all ended without a
    // result is erased without a word.
    if (!group->entries.isEmpty())
        telling_.start(tell(group->summary(userLanguage())));
    groups_.erase(group);
}

// Forgets the groups and stops summaries that still wait in tell(). Results that come later find
// no group and are ignored by recordGroup().
void Orchestrator::cancelAll() {
    groups_.clear();
    telling_.stop();
}

// Takes its own copy of the text, which has to last through the pause. `onSummary`, if set, is
// called at once, ahead of the speech.
Task<> Orchestrator::tell(QString summary) {
    if (onSummary)
        onSummary(summary);
    co_await io_.clock().pause(4s); // the last job's own result comes first
    io_.speak(summary, SpeechKind::jobResult);
}

} // namespace vebo
