#pragma once

#include "agents/jobs/job_manager.h"
#include "model/app_model.h"

namespace vebo {

/// Which job, or which session in a terminal, the notch shows.
class JobBoard {
public:
    struct Terminal {
        int id = 0; ///< of its chip
        std::shared_ptr<RunViewModel> run;
        JobState state = JobState::done;
        QString folder{}; ///< of its project
    };
    /// What the user or Vebo has spoken of.
    struct Topic {
        QString project;
        QString folder;
        int id = 0; ///< of the job or the terminal, if it was about one

        bool holds(const Job &job) const;
    };

    JobBoard(AppModel &model, const JobManager &jobs)
        : model_(model)
        , jobs_(jobs) {}

    /// The user has chosen this job or has just asked for it, or its request is put to the user.
    void focus(int id);

    /// The user has just asked for this job, or has heard how it or a terminal's session went.
    void mention(int id);
    void mention(const Project &project) { topic_ = {project.name, project.path}; }
    /// The project spoken of last, perhaps before Vebo's start; absent when none was.
    std::optional<Topic> topic() const;

    /// Brings the notch up to date with the jobs.
    void update();

    /// The oldest first.
    const QList<Terminal> &terminals() const { return terminals_; }
    void setTerminals(QList<Terminal> terminals);
    bool showsTerminal() const { return terminal(focusedID_) != nullptr; }
    /// The terminal's session on show, while it works.
    bool showsTerminalAtWork() const;

    /// The job that was focused last, else the newest: the one on show, unless that is a terminal.
    /// Null without jobs.
    JobPointer focused() const;

    JobPointer find(int id) const;
    JobPointer newestActive() const;

private:
    const Terminal *terminal(int id) const;
    std::optional<Topic> topicOf(int id) const;

    AppModel &model_;
    const JobManager &jobs_;
    QList<Terminal> terminals_;
    int focusedID_ = 0;
    std::optional<Topic> topic_;
};

} // namespace vebo
