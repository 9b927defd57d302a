#pragma once

#include <optional>

#include <QString>

namespace vebo {

/// A second working copy of a repository, in which a job works apart from others.
struct WorktreeInfo {
    QString root; ///< the repository's top folder
    QString path;
    QString branch;

    bool operator==(const WorktreeInfo &) const = default;
};

} // namespace vebo

/// Where the worktrees of jobs lie and what they are called.
namespace vebo::WorktreePolicy {

/// Six letters and digits, drawn by chance.
QString newStamp();
WorktreeInfo info(const QString &root, int jobID, const QString &stamp);

/// Absent when the folder is none of these worktrees, or is no longer there.
std::optional<WorktreeInfo> find(const QString &folder);

/// An exclude file with the line by which git overlooks them; absent when it has that already.
std::optional<QByteArray> exclude(const QByteArray &content);

} // namespace vebo::WorktreePolicy
