/*
 * Adds up the lines that the files gained and lost, where an unknown count adds nothing to the
 * sum.
 */
#include "agents/projects/diff_stats.h"

namespace vebo {

int DiffStats::added() const {
    int lines = 0;
    for (const FileChange &file : files)
        lines += file.added.value_or(0);
    return lines;
}

int DiffStats::deleted() const {
    int lines = 0;
    for (const FileChange &file : files)
        lines += file.deleted.value_or(0);
    return lines;
}

} // namespace vebo
