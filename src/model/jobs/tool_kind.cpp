/*
 * Finds the kind of a tool by going through a small constant table from the top. Names have to
 * match exactly, so "bash" in lower case gives other, as does a name that isn't in the table.
 */
#include "model/jobs/tool_kind.h"

namespace vebo {

ToolKind toolKindOf(QStringView name) {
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
