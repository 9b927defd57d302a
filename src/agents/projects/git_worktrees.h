#pragma once

#include "agents/projects/git.h"
#include "agents/projects/worktree_policy.h"

/// The life of a job's worktree.
namespace vebo::Git {

/// A checkout of the last commit on a new branch, of which the main checkout shows nothing.
Task<ProcessResult> addWorktree(WorktreeInfo worktree);
/// The branch that was checked out then, or "HEAD" for none; absent when it isn't known.
Task<std::optional<QString>> startOf(WorktreeInfo worktree);

/// Loses no work: a folder with changes stays, and so does a branch that isn't merged.
Task<> removeWorktree(WorktreeInfo worktree);

/// No change and no commit is there that the main checkout doesn't have, nor any file that git
/// ignores.
Task<bool> isUntouched(WorktreeInfo worktree);

struct MergeOutcome {
    enum class Kind { merged, conflicts, failed };

    Kind kind = Kind::failed;
    QString reason; ///< of a failure
};
/// What decides whether that will do: the work itself, committed or not, and what stands in its way
/// in the main checkout.
Task<QStringList> mergeState(WorktreeInfo worktree);
/// Merges what is committed in the worktree into the main checkout. Unless that succeeds, the main
/// checkout is left as it was.
Task<MergeOutcome> merge(WorktreeInfo worktree, Completion<> stop = {});

} // namespace vebo::Git
