#pragma once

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
