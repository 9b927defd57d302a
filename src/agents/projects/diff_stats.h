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

    int added() const; ///< lines, of all files
    int deleted() const;

    bool operator==(const DiffStats &) const = default;
};

} // namespace vebo
