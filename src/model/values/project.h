/*
 * Carries a project with its sessions; whoever fills it must sort them.
 */
#pragma once

#include "model/values/session_summary.h"

namespace vebo {

struct Project {
    QString name;
    QString path;
    QList<SessionSummary> sessions; ///< newest first
    QDateTime lastActivity;

    bool operator==(const Project &) const = default;
};

} // namespace vebo
