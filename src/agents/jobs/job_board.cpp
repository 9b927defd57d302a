/*
 * Works out which run the notch shows and which project was spoken of last. `update` reads the
 * jobs and the terminals' sessions afresh and passes chips, counts and the shown run to the model,
 * so it has to run after a change to any of them. The focus is kept as a bare number: it is looked
 * up among the terminals first, then among the jobs, and when neither has it the newest job takes
 * its place.
 */
#include "agents/jobs/job_board.h"

#include <algorithm>

#include <QFileInfo>

#include "agents/projects/project_registry.h"
#include "model/state/jobs_state.h"

namespace vebo {

namespace {

/// Older ones are shown only while they work, or when they are in focus.
constexpr qsizetype shownChips = 8;
constexpr qsizetype shownTerminals = 4;

/// Also by way of links.
bool isWithin(const QString &inner, const QString &outer) {
    // A path that can't be resolved, such as that of a deleted folder, is compared as it stands.
    const auto real = [](const QString &path) {
        const QString found = QFileInfo(path).canonicalFilePath();
        return (found.isEmpty() ? path : found) + '/';
    };
    // The slash that `real` adds at the end keeps "/src/shopping" out of "/src/shop", while a
    // folder still counts as within itself.
    return real(inner).startsWith(real(outer));
}

} // namespace

bool JobBoard::Topic::holds(const Job &job) const {
    const QString place = job.project ? job.project->path : job.gitRoot.value_or(QString());
    return isWithin(place, folder);
}

void JobBoard::focus(int id) {
    focusedID_ = id;
    mention(id);
    update();
}

// Leaves the notch alone, unlike `focus`, which also calls `update`.
void JobBoard::mention(int id) {
    if (auto topic = topicOf(id)) // a talk without a project leaves it
        topic_ = std::move(topic);
}

std::optional<JobBoard::Topic> JobBoard::topicOf(int id) const {
    if (const Terminal *session = terminal(id))
        return Topic{*session->run->projectName(), session->folder, id};
    const JobPointer job = find(id);
    if (!job || !isCLI(job->agent) || (!job->project && !job->gitRoot))
        return std::nullopt;
    if (!job->project)
        return Topic{job->gitRoot->section('/', -1), *job->gitRoot, id};
    return Topic{job->project->name, job->project->path, id};
}

// What was mentioned comes first, then the newest job that belongs to a project or a repository,
// then the model's focus project, which is found among the known ones and carries no id.
std::optional<JobBoard::Topic> JobBoard::topic() const {
    if (topic_)
        return topic_;
    const QList<JobPointer> &jobs = jobs_.jobs();
    for (auto job = jobs.rbegin(); job != jobs.rend(); ++job)
        if (auto topic = topicOf((*job)->id))
            return topic;
    const auto last = ProjectRegistry::find(model_.jobs().focusProject().value_or(QString()),
                                            model_.jobs().projects());
    return last ? std::optional(Topic{last->name, last->path}) : std::nullopt;
}

bool JobBoard::showsTerminalAtWork() const {
    const Terminal *session = terminal(focusedID_);
    return session && isActive(session->state);
}

void JobBoard::setTerminals(QList<Terminal> terminals) {
    terminals_ = std::move(terminals);
    update();
}

// A focused terminal wins over the jobs. With neither terminal nor job in focus and no jobs at
// all, `shown` stays null and the model is told so.
void JobBoard::update() {
    std::shared_ptr<RunViewModel> shown;
    if (const Terminal *session = terminal(focusedID_))
        shown = session->run;
    else if (const JobPointer job = focused())
        shown = job->run;

    const QList<JobPointer> &jobs = jobs_.jobs();
    QList<JobChip> chips;
    const auto add = [&](const JobChip &chip, qsizetype newer, qsizetype most) {
        if (newer < most || isActive(chip.state) || chip.focused)
            chips.append(chip);
    };
    // `newer` is how many jobs come after this one: of ten jobs the first gets 9 and the last 0,
    // so without work or focus the first two fall away.
    for (qsizetype newer = jobs.size(); const JobPointer &job : jobs)
        add({.id = job->id,
             .agent = job->agent,
             .project = job->run->projectName(),
             .state = job->state,
             .focused = job->run == shown},
            --newer, shownChips);
    for (qsizetype newer = terminals_.size(); const Terminal &session : terminals_)
        add({.id = session.id,
             .project = session.run->projectName(),
             .state = session.state,
             .focused = session.run == shown,
             .external = true},
            --newer, shownTerminals);
    model_.jobs().setJobChips(chips);

    const auto active =
        std::ranges::count_if(jobs, [](const JobPointer &job) { return isActive(job->state); });
    // A terminal's session counts here just while it waits, whereas a job counts in every active
    // state.
    model_.jobs().setRunningCount(
        int(active + std::ranges::count(terminals_, JobState::waiting, &Terminal::state)));
    QStringList unasking;
    for (const JobPointer &job : jobs)
        if (job->options.fullAuto && isCLI(job->agent) && isActive(job->state))
            unasking.append(job->run->title());
    model_.jobs().setUnaskingJobs(unasking);
    model_.jobs().setRun(shown);
}

const JobBoard::Terminal *JobBoard::terminal(int id) const {
    const auto found = std::ranges::find(terminals_, id, &Terminal::id);
    return found == terminals_.end() ? nullptr : &*found;
}

JobPointer JobBoard::focused() const {
    if (const JobPointer job = find(focusedID_))
        return job;
    return jobs_.jobs().isEmpty() ? nullptr : jobs_.jobs().last();
}

// Null also for a job that the manager has forgotten, so callers have to check.
JobPointer JobBoard::find(int id) const {
    const auto job = std::ranges::find(jobs_.jobs(), id, &Job::id);
    return job == jobs_.jobs().end() ? nullptr : *job;
}

JobPointer JobBoard::newestActive() const {
    const QList<JobPointer> &jobs = jobs_.jobs();
    const auto job = std::find_if(jobs.rbegin(), jobs.rend(),
                                  [](const JobPointer &one) { return isActive(one->state); });
    return job == jobs.rend() ? nullptr : *job;
}

} // namespace vebo
