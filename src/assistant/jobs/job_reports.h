#pragma once

#include "assistant/brains.h"
#include "assistant/jobs/job_board.h"
#include "assistant/speech_desk.h"
#include "model/values/tool_outcome.h"

namespace vebo {

/// Tells the user, or a brain, how the jobs are going and what they have done.
class JobReports {
public:
    JobReports(AppModel &model, SpeechDesk &speech, Brains &brains, JobManager &jobs,
               JobBoard &board);

    /// A job has come to its end.
    void tell(const JobPointer &job, const ai::Finished &end);
    void tell(const JobPointer &job, const ai::Failed &end);

    /// Says what is being worked on.
    void speakStatus();

    /// What a job was asked and has answered; without a number, or with a wrong one, the job on
    /// show.
    ToolOutcome report(std::optional<int> id) const;

private:
    Task<> tellResult(JobPointer job);
    Task<QString> resultLine(JobPointer job);

    AppModel &model_;
    SpeechDesk &speech_;
    Brains &brains_;
    JobManager &jobs_;
    JobBoard &board_;
    TaskGroup telling_;
};

} // namespace vebo
