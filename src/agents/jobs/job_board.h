#pragma once

#include "agents/jobs/job_manager.h"
#include "model/app_model.h"

namespace vebo {

using JobPointer = JobManager::JobPointer;

/// Which job, or which session in a terminal, the notch shows.
class JobBoard {
public:
    struct Terminal {
        int id = 0; ///< of its chip
        std::shared_ptr<RunViewModel> run;
        JobState state = JobState::done;
    };

    JobBoard(AppModel &model, const JobManager &jobs)
        : model_(model)
        , jobs_(jobs) {}

    /// The user has chosen this job or has just asked for it, or its request is put to the user.
    void focus(int id);

    /// Vebo has just told how this job went.
    void mention(int id) { mentionedID_ = id; }
    /// The one of which the user or Vebo has spoken last. Null without jobs.
    JobPointer mentioned() const;

    /// Brings the notch up to date with the jobs.
    void update();

    /// The oldest first.
    const QList<Terminal> &terminals() const { return terminals_; }
    void setTerminals(QList<Terminal> terminals);
    bool showsTerminal() const { return focusedTerminal() != nullptr; }

    /// The job that was focused last, else the newest: the one on show, unless that is a terminal.
    /// Null without jobs.
    JobPointer focused() const;

    JobPointer find(int id) const;
    JobPointer newestActive() const;

private:
    const Terminal *focusedTerminal() const;

    AppModel &model_;
    const JobManager &jobs_;
    QList<Terminal> terminals_;
    int focusedID_ = 0;
    int mentionedID_ = 0;
};

} // namespace vebo
