#pragma once

#include <QDateTime>

#include "agents/projects/diff_stats.h"
#include "agents/projects/worktree_policy.h"
#include "agents/providers/ai_provider.h"
#include "base/purpose.h"
#include "model/jobs/job_chip.h"
#include "model/jobs/job_summary.h"
#include "model/jobs/project.h"
#include "model/jobs/run_view_model.h"

namespace vebo {

struct Job;

/// What the user wants done.
struct JobRequest {
    AITarget agent = AITarget::claudeCode;
    std::optional<Project> project;
    QString prompt;
    QStringList pasted; ///< parts of it that others may have written
    RunOptions options; ///< an empty folder stands for the worktree's, the project's or the home
    std::optional<QString> gitRoot;       ///< the repository's top folder
    std::optional<WorktreeInfo> worktree; ///< a working copy of its own
    QStringList missingThere;             ///< what wasn't committed when that was made
    std::shared_ptr<Job> before;          ///< whose conversation it goes on with
    int order = Purpose::now();           ///< the request that it was ordered by
};

/// What was taken out of an agent's work, and can be put back.
struct UndoneWork {
    QDateTime at;
    QStringList paths;
    QString before; ///< a commit with these files as they were
    QString after;  ///< a tree with what was left of them
    QString base;   ///< the job's own commits then
    QString end;
    bool operator==(const UndoneWork &) const = default;
};

/// One task of a coding agent or a chat application.
struct Job : JobRequest {
    int id = 0;
    QString key; ///< jobs with the same one wait for each other
    JobState state = JobState::done;
    bool hasAnswered = false; ///< while it goes on, it may be that only a command of its own runs
    std::shared_ptr<RunViewModel> run;
    bool cancelled = false;

    // Kept for whoever counts and tells the results
    bool usageCounted = false;
    std::optional<QString> gitBase; ///< the commit from which the job started
    int gitMoves = 0;               ///< of the branch, that this commit takes into account
    QSet<QString> gitUntrackedAtStart;
    int toolsBegun = 0;
    int toolsEnded = 0;
    bool mayChange = false;  ///< one of those at work does more than look
    bool worksOn = false;    ///< it has begun the last one while its question was open
    bool isChanging = false; ///< it does, and waits for no permission
    QStringList edits;       ///< the files that its last tool changes, if it names them
    QSet<QString> edited;    ///< all such files so far
    QString gitSince;        ///< while none is, a commit with all as the last one has left it
    std::optional<DiffStats> diff;
    QString gitEnd;           ///< a commit with these changes
    bool isCommitted = false; ///< all of them: what is changed there now is by others
    bool isFollowed = false;  ///< another job has begun on the same files since
    QList<UndoneWork> undone;
    int noted = 0; ///< its number in the history
};

using JobPointer = std::shared_ptr<Job>;

} // namespace vebo
