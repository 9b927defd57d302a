#include "agents/jobs/job_board.h"

#include <algorithm>

#include "model/state/jobs_state.h"

namespace vebo {

namespace {

constexpr qsizetype shownChips = 8;
constexpr qsizetype shownTerminals = 4;

} // namespace

void JobBoard::focus(int id) {
    focusedID_ = mentionedID_ = id;
    update();
}

void JobBoard::setTerminals(QList<Terminal> terminals) {
    terminals_ = std::move(terminals);
    update();
}

void JobBoard::update() {
    std::shared_ptr<RunViewModel> shown;
    if (const Terminal *terminal = focusedTerminal())
        shown = terminal->run;
    else if (const JobPointer job = focused())
        shown = job->run;

    const QList<JobPointer> &jobs = jobs_.jobs();
    QList<JobChip> chips;
    for (const JobPointer &job : jobs.last(std::min(jobs.size(), shownChips)))
        chips.append({.id = job->id,
                      .agent = job->agent,
                      .project = job->run->projectName(),
                      .state = jobs_.state(*job),
                      .focused = job->run == shown});
    for (const Terminal &terminal : terminals_.last(std::min(terminals_.size(), shownTerminals)))
        chips.append({.id = terminal.id,
                      .project = terminal.run->projectName(),
                      .state = terminal.state,
                      .focused = terminal.run == shown,
                      .external = true});
    model_.jobs().setJobChips(chips);

    const auto active = std::ranges::count_if(
        jobs, [this](const JobPointer &job) { return isActive(jobs_.state(*job)); });
    model_.jobs().setRunningCount(
        int(active + std::ranges::count(terminals_, JobState::waiting, &Terminal::state)));
    model_.jobs().setRun(shown);
}

const JobBoard::Terminal *JobBoard::focusedTerminal() const {
    const auto terminal = std::ranges::find(terminals_, focusedID_, &Terminal::id);
    return terminal == terminals_.end() ? nullptr : &*terminal;
}

JobPointer JobBoard::focused() const {
    if (const JobPointer job = find(focusedID_))
        return job;
    return jobs_.jobs().isEmpty() ? nullptr : jobs_.jobs().last();
}

JobPointer JobBoard::mentioned() const {
    const JobPointer job = find(mentionedID_);
    return job ? job : focused();
}

JobPointer JobBoard::find(int id) const {
    const auto job = std::ranges::find(jobs_.jobs(), id, &Job::id);
    return job == jobs_.jobs().end() ? nullptr : *job;
}

JobPointer JobBoard::newestActive() const {
    const QList<JobPointer> &jobs = jobs_.jobs();
    const auto job = std::find_if(jobs.rbegin(), jobs.rend(), [this](const JobPointer &one) {
        return isActive(jobs_.state(*one));
    });
    return job == jobs.rend() ? nullptr : *job;
}

} // namespace vebo
