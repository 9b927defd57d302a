#pragma once

#include <QUrl>

#include "agents/jobs/job_board.h"
#include "language/intent_values.h"
#include "model/actions/tool_outcome.h"
#include "model/brain.h"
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
    Task<ToolOutcome> handle(GitCommand command, std::optional<QString> project, Announce announce);

private:
    QList<JobPointer> gitJobs(const std::optional<QString> &project) const;

    Task<ToolOutcome> summarize(JobPointer job, Announce announce);
    Task<ToolOutcome> show(JobPointer job);
    Task<ToolOutcome> commit(JobPointer job);
    Task<QString> commitMessage(JobPointer job, QList<FileChange> files);
    Task<ToolOutcome> askToPush(QString folder, GitCommand command);
    Task<> push(QString folder, QString branch, GitCommand command);
    Task<> openPullRequest(QString folder);
    Task<ToolOutcome> mergeOneOf(QList<JobPointer> jobs);
    Task<ToolOutcome> merge(JobPointer job);
    std::optional<WorktreeInfo> leftBehind(const std::optional<QString> &project) const;
    ToolOutcome askToMerge(const WorktreeInfo &worktree);
    Task<> mergeLeftBehind(WorktreeInfo worktree);
    Task<ToolOutcome> mergeWorktree(WorktreeInfo worktree, QString prompt);
    void focusOnCheckout(const JobPointer &merged);

    ToolOutcome say(const QString &line, const QString &outcome);
    ToolOutcome sayStillWorking(const QString &agent);
    ToolOutcome fail(const QString &reason);

    SkillIO &io_;
    JobManager &jobs_;
    JobBoard &board_;
    JobWorktrees &worktrees_;
    Brain &brain_;
    Helpers helpers_;
    TaskQueue commands_; ///< a push that is asked for right after a commit finds it made
};

} // namespace vebo
