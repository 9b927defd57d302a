#pragma once

#include "agents/jobs/job_manager.h"
#include "model/app_model.h"

namespace vebo {

using JobPointer = JobManager::JobPointer;

/// Which job the notch shows, and which one the user is being asked about.
class JobBoard {
public:
    JobBoard(AppModel &model, const JobManager &jobs)
        : model_(model)
        , jobs_(jobs) {}

    /// The user has chosen this job, or has just asked for it.
    void focus(int id);

    /// Brings the notch up to date with the jobs.
    void update();

    /// The job whose request waits for the user, or null. When several do, it stays the same one
    /// until it is answered, so that no answer goes astray.
    JobPointer asking() const;

    /// The one on show: a job that asks, else the one chosen last, else the newest. Null without
    /// jobs.
    JobPointer focused() const;

    JobPointer find(int id) const;
    JobPointer findRequest(const QString &requestID) const;

private:
    AppModel &model_;
    const JobManager &jobs_;
    int focusedID_ = 0;
    std::weak_ptr<Job> asking_;
};

} // namespace vebo
