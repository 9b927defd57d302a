#pragma once

#include <QUrl>

#include "agents/jobs/job_merging.h"
#include "model/brain.h"
#include "model/deeds/values.h"

namespace vebo {

/// What the user can say about an agent's changes: hear them, see them, commit, push, merge.
class GitSkill {
public:
    struct Helpers {
        JobMerging::Confirm confirm;
        std::function<Task<Result<>>(QUrl page)> open;
    };
    GitSkill(SkillIO &io, JobManager &jobs, JobBoard &board, JobWorktrees &worktrees, Brain &brain,
             Helpers helpers);

    /// In the named project, or without a name in the one spoken of last. A summary is spoken only
    /// when announced; all else always tells how it went.
    Task<DeedOutcome> handle(GitCommand command, std::optional<QString> project, Announce announce);

private:
    using Topic = JobBoard::Topic;

    /// What is pushed.
    struct Source {
        QString folder;
        QString project;
        QString branch;
    };

    std::optional<Topic> topicOf(const std::optional<QString> &project);
    QList<JobPointer> jobsAbout(const std::optional<Topic> &topic) const;
    Task<DeedOutcome> sayNothingThere(std::optional<Topic> topic);

    Task<Result<DiffStats>> changesOf(JobPointer job);
    Task<DeedOutcome> summarize(JobPointer job, Announce announce);
    Task<DeedOutcome> show(JobPointer job);
    Task<DeedOutcome> commit(QList<JobPointer> jobs);
    Task<Result<QList<FileChange>>> uncommitted(QList<JobPointer> &jobs);
    Task<QString> commitMessage(JobPointer job, QList<FileChange> files);
    Task<DeedOutcome> askToPush(QString folder, QString project, GitCommand command);
    Task<> push(Source source, GitCommand command);
    Task<> openPullRequest(QString folder);

    SkillIO &io_;
    GitVoice voice_{io_};
    JobManager &jobs_;
    JobBoard &board_;
    Brain &brain_;
    Helpers helpers_;
    TaskQueue commands_; ///< a push that is asked for right after a commit finds it made
    JobMerging merging_;
};

} // namespace vebo
