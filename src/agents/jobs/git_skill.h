#pragma once

#include <QUrl>

#include "agents/jobs/job_board.h"
#include "model/brain.h"
#include "model/deeds/deed_outcome.h"
#include "model/deeds/values.h"
#include "model/skill_io.h"

namespace vebo {

class JobWorktrees;

/// What the user can say about an agent's changes: hear them, see them, commit, push, merge.
class GitSkill {
public:
    struct Helpers {
        /// Asks, and runs the action once the user has said "confirm".
        std::function<void(const QString &question, std::function<Task<>()> action)> confirm;
        std::function<Task<Result<>>(QUrl page)> open;
    };
    GitSkill(SkillIO &io, JobManager &jobs, JobBoard &board, JobWorktrees &worktrees, Brain &brain,
             Helpers helpers);

    /// For the latest job of the project, or without one for the job on show. A summary is spoken
    /// only when announced; all else always tells how it went.
    Task<DeedOutcome> handle(GitCommand command, std::optional<QString> project, Announce announce);

private:
    QList<JobPointer> gitJobs(const std::optional<QString> &project) const;

    Task<DeedOutcome> summarize(JobPointer job, Announce announce);
    Task<DeedOutcome> show(JobPointer job);
    Task<DeedOutcome> commit(JobPointer job);
    Task<QString> commitMessage(JobPointer job, QList<FileChange> files);
    Task<DeedOutcome> askToPush(QString folder, GitCommand command);
    Task<> push(QString folder, QString branch, GitCommand command);
    Task<> openPullRequest(QString folder);
    Task<DeedOutcome> mergeOneOf(QList<JobPointer> jobs);
    Task<DeedOutcome> merge(JobPointer job);
    std::optional<WorktreeInfo> leftBehind(const std::optional<QString> &project) const;
    DeedOutcome askToMerge(const WorktreeInfo &worktree);
    Task<> mergeLeftBehind(WorktreeInfo worktree);
    Task<DeedOutcome> mergeWorktree(WorktreeInfo worktree, QString prompt);
    void focusOnCheckout(const JobPointer &merged);

    DeedOutcome say(const QString &line, const QString &outcome);
    DeedOutcome sayStillWorking(const QString &agent);
    DeedOutcome fail(const QString &reason);

    SkillIO &io_;
    JobManager &jobs_;
    JobBoard &board_;
    JobWorktrees &worktrees_;
    Brain &brain_;
    Helpers helpers_;
    TaskQueue commands_; ///< a push that is asked for right after a commit finds it made
};

} // namespace vebo
