#pragma once

#include "model/values/mac_action.h"
#include "model/values/tool_outcome.h"
#include "skills/skill_io.h"

namespace vebo {

/// Battery, dark style, brightness, Wi-Fi, the user's shortcuts and notes.
class MacSkill {
public:
    explicit MacSkill(SkillIO &io);

    Task<ToolOutcome> handle(MacAction action, bool announce);
    /// Without a value it switches to the other style.
    Task<ToolOutcome> darkMode(std::optional<bool> on, bool announce);
    Task<ToolOutcome> runShortcut(QString name, bool announce);
    Task<ToolOutcome> makeNote(QString text, std::optional<QString> title, bool announce);
};

} // namespace vebo
