#pragma once

#include "agents/projects/project_registry.h"

/// Finds the projects in which no agent has worked yet.
namespace vebo::WorkspaceScanner {

/// `workspace` on the user's desktop.
QStringList defaultRoots();

/// The projects up to two levels below the roots. Reads the disk: not for the main thread.
QList<WorkspaceFolder> scan(const QStringList &roots);

/// The names of the folders right below the roots that are no projects.
QStringList plainFolders(const QStringList &roots);

} // namespace vebo::WorkspaceScanner
