#pragma once

#include "agents/jobs/job_manager.h"
#include "model/app_model.h"

namespace vebo {

using JobPointer = JobManager::JobPointer;

/// Which job the notch shows.
class JobBoard {
public:
    JobBoard(AppModel &model, const JobManager &jobs)
        : model_(model)
        , jobs_(jobs) {}

    /// The user has chosen this job or has just asked for it, or its request is put to the user.
    void focus(int id);

    /// Brings the notch up to date with the jobs.
    void update();

    /// The one on show: the one focused last, else the newest. Null without jobs.
    JobPointer focused() const;

    JobPointer find(int id) const;
    JobPointer newestActive() const;

private:
    AppModel &model_;
    const JobManager &jobs_;
    int focusedID_ = 0;
};

} // namespace vebo
