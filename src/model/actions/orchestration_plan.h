#pragma once

#include <QList>
#include <QString>

namespace vebo {

/// Coding jobs to run side by side, one for each project.
struct OrchestrationPlan {
    struct Task {
        QString project; ///< as the brain named it
        QString agent;   ///< "claude", "codex" or "auto"
        QString task;
        bool operator==(const Task &) const = default;
    };

    QList<Task> tasks;      ///< one to six
    bool notifyEach = true; ///< tell the user as each job ends, or only when all have

    bool operator==(const OrchestrationPlan &) const = default;
};

} // namespace vebo
