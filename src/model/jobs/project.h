#pragma once

#include "model/jobs/session_summary.h"

namespace vebo {

struct Project {
    QString name;
    QString path;
    QList<SessionSummary> sessions; ///< newest first
    QDateTime lastActivity;

    QList<SessionSummary> sessionsOf(AITarget agent) const;

    bool operator==(const Project &) const = default;
};

/// The folder of the project in which an agent has worked: the repository, when that was a second
/// working copy of it.
QString projectFolder(const QString &workingFolder);

/// The name of that project.
QString projectLabel(const QString &workingFolder);

} // namespace vebo
