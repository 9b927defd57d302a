#include "agents/jobs/job_board.h"

#include <algorithm>

namespace vebo {

namespace {

constexpr qsizetype shownChips = 8;

} // namespace

void JobBoard::focus(int id) {
    focusedID_ = id;
    update();
}

void JobBoard::update() {
    const QList<JobPointer> &jobs = jobs_.jobs();
    const JobPointer shown = focused();
    QList<JobChip> chips;
    for (const JobPointer &job : jobs.last(std::min(jobs.size(), shownChips)))
        chips.append({.id = job->id,
                      .agent = job->agent,
                      .project = job->run->projectName(),
                      .state = jobs_.state(*job),
                      .focused = job == shown});
    model_.setJobChips(chips);
    model_.setRunningCount(int(std::ranges::count_if(
        jobs, [this](const JobPointer &job) { return isActive(jobs_.state(*job)); })));
    model_.setRun(shown ? shown->run : nullptr);
}

JobPointer JobBoard::focused() const {
    if (const JobPointer job = find(focusedID_))
        return job;
    return jobs_.jobs().isEmpty() ? nullptr : jobs_.jobs().last();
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
