#pragma once

#include <QStringList>

/// Whether the user has told an agent's program to trust a folder. Only then does it start what
/// the project brings along: hooks, servers and whatever its settings name.
namespace vebo::FolderTrust {

bool byClaude(const QString &folder);
bool byCodex(const QString &folder);

/// Whether a project brings along any of these, in the folder or above it in the user's home.
bool brings(const QString &folder, const QStringList &files);

} // namespace vebo::FolderTrust
