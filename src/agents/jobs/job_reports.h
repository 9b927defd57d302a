#pragma once

#include "agents/jobs/job_board.h"
#include "model/brain.h"
#include "model/deeds/deed_outcome.h"
#include "model/skill_io.h"

namespace vebo {

/// Tells the user, or a brain, how the jobs are going and what they have done.
class JobReports {
public:
    /// The brains that put things into a sentence. Each soon gives nothing when it can't.
    struct Writers {
        Brain &brain;
        std::function<Task<std::optional<QString>>()> status; ///< of all jobs
    };
    JobReports(SkillIO &io, Writers writers, JobManager &jobs, JobBoard &board);

    /// What follows the confirmation of a job: for most of them nothing.
    static QString whereItWorks(const Job &job);

    /// A job has answered, but a command of the agent's still runs.
    void tell(const JobPointer &job, const ai::Answer &answer);
    /// A job has come to its end.
    void tell(const JobPointer &job, const ai::Finished &end);
    void tell(const JobPointer &job, const ai::Failed &end);

    /// Says what is being worked on.
    DeedOutcome speakStatus();
    /// The same of one project, as a sentence.
    QString status(const Project &project) const;

    /// What a job was asked and has answered; without a number, or with a wrong one, the job on
    /// show.
    DeedOutcome report(std::optional<int> id) const;

private:
    Task<> tellResult(JobPointer job);
    Task<> tellFailure(JobPointer job, QString line);
    Task<> tellAnswer(JobPointer job);
    Task<QString> resultLine(JobPointer job, QString end);
    Task<> tellStatus(QString plainly);
    void say(const JobPointer &job, const QString &line);

    SkillIO &io_;
    AppModel &model_;
    Writers writers_;
    JobManager &jobs_;
    JobBoard &board_;
    TaskGroup telling_;
};

} // namespace vebo
