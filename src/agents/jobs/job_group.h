#pragma once

#include <optional>

#include <QList>
#include <QString>

#include "base/text.h"

namespace vebo {

/// Jobs that were asked for at once, and what has become of them.
struct JobGroup {
    struct Result {
        bool isFailure = false;
        QString text; ///< what the job says, or the reason of its failure
        bool operator==(const Result &) const = default;
    };
    struct Entry {
        QString project;
        QString task;
        std::optional<Result> result{};
        bool operator==(const Entry &) const = default;
    };

    QList<Entry> entries;

    /// A cancelled job has no result, and is left out. False when no entry waits for this one.
    bool record(const std::optional<QString> &project, const QString &task,
                const std::optional<Result> &result);
    bool awaits(const std::optional<QString> &project, const QString &task) const;
    bool isComplete() const;

    /// "All done: 2 jobs. shop: done. orto: problem, no network."
    QString summary(Language language) const;

    bool operator==(const JobGroup &) const = default;
};

} // namespace vebo
