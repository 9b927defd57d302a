#pragma once

#include "agents/projects/project_registry.h"

/// Finds the projects in which no agent has worked yet.
namespace vebo::WorkspaceScanner {

/// `workspace` on the user's desktop.
QStringList defaultRoots();

/// The projects up to two levels below the roots. Reads the disk: not for the main thread.
QList<WorkspaceFolder> scan(const QStringList &roots);

/// The folder right below a root that a request names, though it is no project.
std::optional<QString> plainFolder(const QStringList &roots, const QString &request);

} // namespace vebo::WorkspaceScanner
