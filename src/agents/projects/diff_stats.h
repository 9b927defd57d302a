#pragma once

#include <optional>

#include <QList>
#include <QString>

namespace vebo {

struct FileChange {
    enum class Status { modified, added, deleted };

    QString path;
    Status status = Status::modified;
    std::optional<int> added; ///< lines; unknown for what isn't text
    std::optional<int> deleted;

    bool operator==(const FileChange &) const = default;
};

/// What a job has changed in its project.
struct DiffStats {
    QList<FileChange> files;

    /// How many lines of all files.
    int total(std::optional<int> FileChange::*count) const {
        int lines = 0;
        for (const FileChange &file : files)
            lines += (file.*count).value_or(0);
        return lines;
    }

    bool operator==(const DiffStats &) const = default;
};

} // namespace vebo
