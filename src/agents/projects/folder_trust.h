#pragma once

#include <QString>

/// Whether the user has told an agent's program to trust a folder. Only then does it start what
/// the project brings along: hooks, servers and whatever its settings name.
namespace vebo::FolderTrust {

bool byClaude(const QString &folder);
bool byCodex(const QString &folder);

} // namespace vebo::FolderTrust
