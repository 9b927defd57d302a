#pragma once

#include "agents/projects/worktree_policy.h"
#include "base/error.h"
#include "base/task.h"

/// What lies in a worktree and is in no commit: files that git ignores, and other repositories.
/// Caches, which every program makes anew, don't count.
namespace vebo::IgnoredFiles {

/// The topmost files and folders of that kind.
Task<Result<QStringList>> list(QString folder);

struct Remainder {
    QString path;
    /// It would not work elsewhere, such as a virtual environment of Python; else the checkout has
    /// another of its name.
    bool namesItsPlace = false;
};
/// Moves them into the repository's main checkout, as far as they are missing there. Gives one that
/// had to stay, or nothing.
Task<Result<std::optional<Remainder>>> moveOver(WorktreeInfo worktree);

} // namespace vebo::IgnoredFiles
