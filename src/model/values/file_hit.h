#pragma once

#include <optional>
#include <QDateTime>

namespace vebo {

/// A file that a search found.
struct FileHit {
    QString path;
    QString name;
    std::optional<QDateTime> lastUsed;

    bool operator==(const FileHit &) const = default;
};

} // namespace vebo
