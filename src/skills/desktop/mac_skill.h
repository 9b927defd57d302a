#pragma once

#include "model/values/mac_action.h"
#include "model/values/tool_outcome.h"
#include "platform/desktop.h"
#include "skills/skill_io.h"

namespace vebo {

/// Battery, dark style, brightness, Wi-Fi, the user's shortcuts and notes. With `announce` a
/// confirmation is spoken as well as shown; a failure always is.
class MacSkill {
public:
    MacSkill(SkillIO &io, Desktop &desktop)
        : io_(io)
        , desktop_(desktop) {}

    Task<ToolOutcome> handle(MacAction action, bool announce);
    /// Without a value it switches to the other style.
    Task<ToolOutcome> darkMode(std::optional<bool> on, bool announce);
    Task<ToolOutcome> runShortcut(QString name, bool announce);
    /// A text file in the user's documents.
    Task<ToolOutcome> makeNote(QString text, std::optional<QString> title, bool announce);

private:
    Task<ToolOutcome> tellBattery(bool announce);
    Task<ToolOutcome> stepBrightness(int step, bool announce);
    Task<ToolOutcome> setWifi(bool on, bool announce);
    ToolOutcome done(const QString &text, const QString &symbol, bool announce);
    ToolOutcome failed(const Error &error, const QString &ifMissing = {});

    SkillIO &io_;
    Desktop &desktop_;
};

} // namespace vebo
