#pragma once

#include "agents/jobs/job_board.h"
#include "agents/jobs/job_worktrees.h"
#include "agents/jobs/orchestrator.h"
#include "model/deeds/agents.h"
#include "model/deeds/deed_outcome.h"

namespace vebo {

class Announcer;

/// Ends coding jobs, and those that aren't quite jobs yet.
class JobStopper {
public:
    JobStopper(Announcer &announcer, JobManager &jobs, JobBoard &board, JobWorktrees &worktrees,
               Orchestrator &orchestrator)
        : announcer_(announcer)
        , jobs_(jobs)
        , board_(board)
        , worktrees_(worktrees)
        , orchestrator_(orchestrator) {}

    /// Without a word, by the button on its page.
    void stopShown();
    /// Stops the job on show or, when that has ended, the newest that works, and says which. Gives
    /// that line, or an empty one when there is none.
    QString stopNewest();
    DeedOutcome stop(const deed::StopJob &which);
    /// The one that would stop, by its task, agent and project
    deed::StopJob meantBy(const deed::StopJob &which) const;
    /// If Vebo is about to type into a chat application, it leaves that, and what was to follow.
    void stopPrompts();
    /// Gives what they were called.
    QStringList stopAll();

private:
    QString stop(const JobPointer &job);
    QString refuseForTerminal();
    JobPointer named(const deed::StopJob &which) const;

    Announcer &announcer_;
    JobManager &jobs_;
    JobBoard &board_;
    JobWorktrees &worktrees_;
    Orchestrator &orchestrator_;
};

} // namespace vebo
