#pragma once

#include "brains/tools/brain_tool.h"

/// The tools by area, one file for each. Names, parameters and values are the same in both
/// languages.
namespace vebo {

ToolFamily coreTools(); ///< applications, the web, music, volume, sums, work for agents
ToolFamily timerTools();
ToolFamily calendarTools(); ///< and reminders
ToolFamily textTools();     ///< reads what the user means by "this", and types
ToolFamily fileTools();
ToolFamily memoryTools();
ToolFamily weatherTools();
ToolFamily computerTools(); ///< the computer's settings, windows, shortcuts, notes
ToolFamily agentTools();    ///< what coding agents have used, changed, and are to do side by side

} // namespace vebo
