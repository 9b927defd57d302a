#pragma once

#include "brains/chat_message.h"
#include "brains/tools/brain_tool.h"

/// Calls of models that don't call a tool, its parameters or their values quite as they are called.
namespace vebo::ToolFitting {

/// The tool of this name, or else the one that is clearly meant by it; null when there is none.
/// `action` is what a call says that the tool shall do.
const BrainTool *find(const QString &name, const QList<BrainTool> &tools,
                      const QString &action = {});

/// The call's arguments under the names, and with the values, that the tool knows.
ToolArgs arguments(const ToolCall &call, const BrainTool &tool, const QDateTime &now,
                   const QString &request);

} // namespace vebo::ToolFitting
