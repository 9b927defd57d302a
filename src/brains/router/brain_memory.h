#pragma once

#include <QMap>

#include "brains/context_snapshot.h"

namespace vebo {

/// What a request was about.
struct WorkedOn {
    std::optional<AITarget> agent = {};
    std::optional<QString> project = {};
    std::optional<QString> task = {}; ///< what the agent was told
};

/// What the user and Vebo did lately.
struct BrainMemory {
    std::optional<AITarget> focusAgent;  ///< worked with last
    std::optional<QString> focusProject; ///< worked on last
    QList<Exchange> exchanges;           ///< the newest 20, oldest first
    QMap<QString, QString> lastTaskByProject;

    /// Empty when there is no such file, or when it makes no sense; then it is set aside.
    static BrainMemory load(const QString &path);
    void save(const QString &path) const;

    void record(const Exchange &exchange, const WorkedOn &about);

    bool operator==(const BrainMemory &) const = default;
};

} // namespace vebo
