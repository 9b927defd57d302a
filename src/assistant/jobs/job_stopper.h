#pragma once

#include <expected>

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
    /// Which jobs are meant: the one that is named, or else shown, and those that wait for it. Or
    /// that there is none, which the user has been told.
    std::expected<deed::StopJob, DeedOutcome> find(deed::StopJob wish, const QString &said);
    DeedOutcome stop(const deed::StopJob &wish);
    /// If Vebo is about to type into a chat application, it leaves that, and what was to follow.
    void stopPrompts();
    /// Gives what they were called.
    QStringList stopAll();

private:
    QString stop(const JobPointer &job);
    QString refuseForTerminal();
    DeedOutcome tellWhyNone(const deed::StopJob &wish);

    Announcer &announcer_;
    JobManager &jobs_;
    JobBoard &board_;
    JobWorktrees &worktrees_;
    Orchestrator &orchestrator_;
};

} // namespace vebo
