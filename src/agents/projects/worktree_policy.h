#pragma once

#include <optional>

#include "agents/projects/worktree_info.h"

/// Where the worktrees of jobs lie and what they are called.
namespace vebo::WorktreePolicy {

/// The line by which git overlooks them.
inline constexpr char excludeEntry[] = ".vebo/";

/// Six letters and digits, drawn by chance.
QString newStamp();
WorktreeInfo info(const QString &root, int jobID, const QString &stamp);

/// Absent when the folder is none of these worktrees, or is no longer there.
std::optional<WorktreeInfo> find(const QString &folder);

/// An exclude file with one more line; absent when it has that line already.
std::optional<QByteArray> exclude(const QByteArray &entry, const QByteArray &content);

} // namespace vebo::WorktreePolicy
