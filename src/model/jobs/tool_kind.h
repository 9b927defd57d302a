#pragma once

#include <QStringView>

namespace vebo {

/// What a coding agent's tool does.
enum class ToolKind { shell, edit, read, search, web, other };

/// By the name that the agent gives its tool.
inline ToolKind toolKindOf(QStringView name) {
    static constexpr std::pair<QStringView, ToolKind> tools[] = {
        {u"Bash", ToolKind::shell},       {u"Shell", ToolKind::shell},
        {u"Edit", ToolKind::edit},        {u"Write", ToolKind::edit},
        {u"MultiEdit", ToolKind::edit},   {u"NotebookEdit", ToolKind::edit},
        {u"Read", ToolKind::read},        {u"Grep", ToolKind::search},
        {u"Glob", ToolKind::search},      {u"Web", ToolKind::search},
        {u"WebSearch", ToolKind::search}, {u"WebFetch", ToolKind::web},
    };
    for (const auto &[tool, kind] : tools)
        if (tool == name)
            return kind;
    return ToolKind::other;
}

} // namespace vebo
