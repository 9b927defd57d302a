#pragma once

#include <QStringView>

namespace vebo {

/// What a coding agent's tool does.
enum class ToolKind { shell, edit, read, search, web, other };

/// By the name that the agent gives its tool.
ToolKind toolKindOf(QStringView name);

} // namespace vebo
