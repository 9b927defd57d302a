#pragma once

#include <optional>
#include <QString>
#include <QUrl>

namespace vebo {

/// The newest build that the update feed names.
struct UpdateInfo {
    QString version;
    qint64 build = 0;
    QUrl url;
    QString sha256;
    qint64 size = 0;
    QString minimumSystemVersion;
    std::optional<QString> notes;

    bool operator==(const UpdateInfo &) const = default;
};

} // namespace vebo
