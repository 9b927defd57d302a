#pragma once

#include <algorithm>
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

    /// What was done before to one of the files, or to another one.
    void addEarlier(const FileChange &change) {
        const auto same = std::ranges::find(files, change.path, &FileChange::path);
        if (same == files.end())
            return files.append(change);
        if (same->status == FileChange::Status::modified)
            same->status = change.status;
        for (const auto count : {&FileChange::added, &FileChange::deleted})
            if (change.*count)
                (*same).*count = ((*same).*count).value_or(0) + *(change.*count);
    }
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
