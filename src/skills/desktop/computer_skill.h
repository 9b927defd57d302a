#pragma once

#include "model/actions/computer_action.h"
#include "model/actions/tool_outcome.h"
#include "model/skill_io.h"
#include "platform/desktop.h"

namespace vebo {

/// Battery, dark style, brightness, Wi-Fi, the user's shortcuts and notes. With `announce` a
/// confirmation is spoken as well as shown; a failure always is.
class ComputerSkill {
public:
    ComputerSkill(SkillIO &io, Desktop &desktop)
        : io_(io)
        , desktop_(desktop) {}

    Task<ToolOutcome> handle(ComputerAction action, Announce announce);
    /// Without a value it switches to the other style.
    Task<ToolOutcome> darkMode(std::optional<bool> on, Announce announce);
    Task<ToolOutcome> runShortcut(QString name, Announce announce);
    /// A text file in the user's documents.
    Task<ToolOutcome> makeNote(QString text, std::optional<QString> title, Announce announce);

private:
    Task<ToolOutcome> tellBattery(Announce announce);
    Task<ToolOutcome> stepBrightness(int step, Announce announce);
    Task<ToolOutcome> setWifi(bool on, Announce announce);
    ToolOutcome done(const QString &text, const QString &symbol, Announce announce);
    ToolOutcome failed(const Error &error, const QString &ifMissing = {});

    SkillIO &io_;
    Desktop &desktop_;
};

} // namespace vebo
