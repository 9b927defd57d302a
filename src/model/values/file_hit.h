#pragma once

#include <QDateTime>

#include "base/observable.h"

namespace vebo {

/// A file that a search found.
struct FileHit {
    Q_GADGET
    Q_PROPERTY(QVariant lastUsed READ lastUsedForView)
    VEBO_SHOWN(QString, path)
    VEBO_SHOWN(QString, name)
    std::optional<QDateTime> lastUsed;

    QVariant lastUsedForView() const { return toView(lastUsed); }
    bool operator==(const FileHit &) const = default;
};

} // namespace vebo
