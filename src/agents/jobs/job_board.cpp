#include "agents/jobs/job_board.h"

#include <algorithm>

namespace vebo {

namespace {

constexpr qsizetype shownChips = 8;

bool asks(const JobPointer &job) {
    return job && job->run->permission();
}

} // namespace

void JobBoard::focus(int id) {
    focusedID_ = id;
    if (const JobPointer job = find(id); asks(job))
        asking_ = job;
    update();
}

void JobBoard::update() {
    const QList<JobPointer> &jobs = jobs_.jobs();
    if (!asking()) {
        const auto newest = std::find_if(jobs.rbegin(), jobs.rend(), asks);
        asking_ = newest == jobs.rend() ? nullptr : *newest;
    }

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

JobPointer JobBoard::asking() const {
    const JobPointer job = asking_.lock();
    return asks(job) ? job : nullptr;
}

JobPointer JobBoard::focused() const {
    if (const JobPointer job = asking())
        return job;
    if (const JobPointer job = find(focusedID_))
        return job;
    return jobs_.jobs().isEmpty() ? nullptr : jobs_.jobs().last();
}

JobPointer JobBoard::find(int id) const {
    const auto job = std::ranges::find(jobs_.jobs(), id, &Job::id);
    return job == jobs_.jobs().end() ? nullptr : *job;
}

JobPointer JobBoard::findRequest(const QString &requestID) const {
    const auto job = std::ranges::find_if(jobs_.jobs(), [&](const JobPointer &one) {
        return asks(one) && one->run->permission()->id == requestID;
    });
    return job == jobs_.jobs().end() ? nullptr : *job;
}

} // namespace vebo
