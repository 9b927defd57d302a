#pragma once

#include <QUrl>

#include "agents/jobs/job_merging.h"
#include "agents/jobs/uncommitted_work.h"
#include "model/brain.h"
#include "model/deeds/values.h"
#include "system/process/process_runner.h"

namespace vebo {

/// What the user can say about an agent's changes: hear them, see them, commit, push, merge.
class GitSkill {
public:
    struct Helpers {
        JobMerging::Confirm confirm;
        std::function<Task<Result<>>(QUrl page)> open;
    };
    GitSkill(Clock &clock, SkillIO &io, JobManager &jobs, JobBoard &board, JobWorktrees &worktrees,
             UncommittedWork &work, Brain &brain, Helpers helpers);

    /// In the named project, or without a name in the one spoken of last. A summary is spoken only
    /// when announced; all else always tells how it went.
    Task<DeedOutcome> handle(GitCommand command, std::optional<QString> project, Announce announce);

    /// A job has ended: "undo that" takes back what it has changed.
    void noteWork(const JobPointer &job);

    /// Ends a commit or push that a hook holds up; false when there is none.
    bool stop();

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
    Task<DeedOutcome> undo(JobPointer job);
    Task<Result<QStringList>> takeBack(JobPointer job);
    Task<DeedOutcome> commit(QList<JobPointer> jobs);
    DeedOutcome tellStopped(const QString &line);
    Task<ProcessResult> untilHooksAreThrough(Task<ProcessResult> command, QString line);
    Task<Result<QList<FileChange>>> uncommitted(QList<JobPointer> &jobs);
    Task<QString> commitMessage(JobPointer job, QList<FileChange> files);
    Task<DeedOutcome> askToPush(QString folder, QString project, GitCommand command);
    Task<> push(Source source, GitCommand command);
    Task<> openPullRequest(QString folder);

    Clock &clock_;
    SkillIO &io_;
    GitVoice voice_{io_};
    JobManager &jobs_;
    JobBoard &board_;
    UncommittedWork &work_;
    Brain &brain_;
    Helpers helpers_;
    TaskQueue commands_; ///< a push that is asked for right after a commit finds it made
    JobMerging merging_;
    QString heldUp_; ///< by a hook: what the user was told of it
    Completion<> stop_;
};

} // namespace vebo
