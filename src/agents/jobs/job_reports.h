#pragma once

#include "agents/jobs/job_board.h"
#include "agents/jobs/job_records.h"
#include "model/brain.h"
#include "model/deeds/deed_outcome.h"
#include "model/questions/closing_question.h"
#include "model/skill_io.h"

namespace vebo {

/// Tells the user, or a brain, how the jobs are going and what they have done.
class JobReports {
public:
    /// The brain puts long answers into a sentence.
    JobReports(SkillIO &io, Brain &brain, JobManager &jobs, const JobRecords &records,
               JobBoard &board);

    /// What follows the confirmation of a job: for most of them nothing.
    static QString whereItWorks(const Job &job);

    /// A job has answered, but a command of the agent's still runs.
    Task<> tellAnswer(JobPointer job);
    /// A job has come to its end.
    Task<> tellResult(JobPointer job);
    Task<> tellFailure(JobPointer job, QString reason);

    /// Says what is being worked on, or what came of the last job. No brain knows that.
    DeedOutcome speakStatus(const std::optional<QString> &project);
    /// The same of one project, as a sentence.
    QString status(const Project &project) const;

    /// What a job was asked and has answered; without a number, or with a wrong one, the job on
    /// show.
    DeedOutcome report(std::optional<int> id) const;

    /// The user has said yes or no to what the agent has asked or offered at the end.
    std::function<void(const JobPointer &job, const QString &words)> onAnswer;

private:
    QString stoppedWork(const QString &project = {}) const;
    Task<QString> resultLine(JobPointer job, QString end);
    void say(const JobPointer &job, std::function<QString()> line, OpenMatter *about = nullptr);

    SkillIO &io_;
    AppModel &model_;
    Brain &brain_;
    JobManager &jobs_;
    const JobRecords &records_;
    JobBoard &board_;
    ClosingQuestion question_;
};

} // namespace vebo
