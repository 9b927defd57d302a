#pragma once

#include "agents/jobs/git_sending.h"
#include "agents/jobs/job_merging.h"
#include "agents/jobs/job_undo.h"
#include "agents/jobs/open_work.h"
#include "model/brain.h"
#include "model/deeds/agents.h"

namespace vebo {

/// What the user can say about an agent's changes: hear them, see them, commit, push, merge.
class GitSkill {
public:
    struct Helpers {
        GitSending::Confirm confirm;
        GitSending::Open open;
        GitSending::Confirm confirmWithYes; ///< the same where a yes is enough
    };
    GitSkill(SkillIO &io, JobManager &jobs, JobBoard &board, JobWorktrees &worktrees,
             JobRecords &records, Brain &brain, const Helpers &helpers);

    /// In the named project, or without a name in the one spoken of last. A summary is spoken only
    /// when announced; all else always tells how it went.
    Task<DeedOutcome> handle(deed::Git wanted, Announce announce);

    /// With the project that is meant, which is where the named agent has worked, and something of
    /// it is open. Or that there is none, which the user has been told.
    Task<std::expected<deed::Git, DeedOutcome>> find(deed::Git wish, QString said);

    /// Once the agent has ended that works there; false when none does.
    bool commitWhenDone(const std::optional<QString> &project);

    /// What was undone before the last restart can still be had again.
    void start() { restoring_.start(undo_.restore()); }
    /// "Undo that" takes back what a job has changed.
    void noteOrder(const JobPointer &job) { undo_.noteOrder(job); }
    /// It has ended.
    void noteWork(const JobPointer &job);

    /// Ends a commit, push or merge that a hook holds up; false when there is none.
    bool stop() { return hooks_.stop(); }
    /// Says what holds it up; false when nothing does.
    bool tellWhatItWaitsFor() const { return hooks_.tell().has_value(); }

private:
    using Topic = JobBoard::Topic;
    using Outcome = Task<Result<DeedOutcome>>;

    std::optional<Topic> topicOf(const std::optional<QString> &project);
    QList<JobPointer> jobsAbout(const std::optional<Topic> &topic, const QString &agent) const;
    Task<DeedOutcome> sayNothingThere(std::optional<Topic> topic, QString agent);
    DeedOutcome sayUncommitted(const Job &job);
    Task<QString> toldOfOthers(QString project);
    /// `sent`: the folder whose branch was just sent
    Task<QString> whatIsLeft(Topic topic, QString sent = {});

    Outcome carryOut(deed::Git wanted, std::optional<Topic> topic, Announce announce);
    Outcome summarize(QList<JobPointer> jobs, Topic topic, QString agent, Announce announce);
    Task<QString> missingOnServer(QList<JobPointer> jobs, Topic topic, QString agent,
                                  QStringList uncommitted);
    Outcome show(QList<JobPointer> jobs);
    Task<QStringList> filesOf(GitCommand command, QList<JobPointer> jobs, QString folder);
    Task<DeedOutcome> send(QList<JobPointer> jobs, Topic topic, deed::Git wanted);
    Task<DeedOutcome> commit(OpenWork::Uncommitted work, Topic topic, bool isSentNext);

    Task<QString> commitMessage(JobPointer job, QStringList paths);

    SkillIO &io_;
    GitVoice voice_{io_};
    JobManager &jobs_;
    JobBoard &board_;
    JobRecords &records_;
    Brain &brain_;
    TaskQueue commands_;   ///< a push that is asked for right after a commit finds it made
    SlowHooks hooks_{io_}; ///< of the command that is running
    GitSending sending_;
    JobMerging merging_;
    JobUndo undo_;
    OpenWork work_{jobs_, records_};
    QSet<QString> commitsWhenDone_; ///< the projects, while agents work there
    TaskGroup committing_;
    TaskSlot restoring_;
};

} // namespace vebo
