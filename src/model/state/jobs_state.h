#pragma once

#include <algorithm>

#include "model/jobs/diff_line.h"
#include "model/jobs/job_chip.h"
#include "model/jobs/project.h"
#include "model/jobs/run_view_model.h"
#include "model/state/model_part.h"

namespace vebo {

/// The coding agents' jobs, sessions and projects.
class JobsState : public ModelPart {
    Q_OBJECT

    VEBO_OBSERVABLE_AS(QVariant, QList<JobChip>, jobChips, setJobChips, {})
    VEBO_OBSERVABLE(int, runningCount, setRunningCount, 0)
    VEBO_OBSERVABLE_AS(QVariant, QList<Project>, projects, setProjects, {})
    /// The project of the latest queued job, by its name.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, focusProject, setFocusProject, {})
    /// The project whose sessions the history page lists.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, historyProject, setHistoryProject, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<OpenConversation>, conversation, setConversation, {})
    VEBO_OBSERVABLE_AS(QVariant, QList<DiffLine>, diffLines, setDiffLines, {})
    VEBO_OBSERVABLE(QString, diffTitle, setDiffTitle, {})
    VEBO_OBSERVABLE(QString, hookStatus, setHookStatus, {})
    VEBO_OBSERVABLE(bool, hooksConnected, setHooksConnected, false)
    VEBO_OBSERVABLE(QString, usageLine, setUsageLine, {})
    /// The titles of those that were started in Full Auto.
    VEBO_OBSERVABLE(QStringList, unaskingJobs, setUnaskingJobs, {})

public:
    /// The agent's run on show. Its changes are this part's, too.
    const std::shared_ptr<RunViewModel> &run() const { return run_; }
    void setRun(std::shared_ptr<RunViewModel> run) {
        if (run_ == run)
            return;
        if (run_)
            run_->disconnect(this);
        run_ = std::move(run);
        if (run_) {
            connect(run_.get(), &RunViewModel::changed, this, &JobsState::changed);
            connect(run_.get(), &RunViewModel::statusChanged, this, &JobsState::runStatusChanged);
        }
        Q_EMIT changed();
    }
    /// An agent asks the user something in the run on show.
    bool isAsked() const { return run_ && run_->permission(); }

    /// Any agent does, also one in a terminal.
    bool isWaiting() const {
        return isAsked() || std::ranges::count(jobChips_, JobState::waiting, &JobChip::state) > 0;
    }

    /// The run on show has begun or ended.
    Q_SIGNAL void runStatusChanged();

private:
    std::shared_ptr<RunViewModel> run_;
};

} // namespace vebo
