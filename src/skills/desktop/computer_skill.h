#pragma once

#include "model/deeds/computer.h"
#include "model/deeds/deed_outcome.h"
#include "model/deeds/texts.h"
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

    Task<DeedOutcome> perform(deed::DarkMode style, Announce announce);
    Task<DeedOutcome> perform(deed::Brightness step, Announce announce);
    Task<DeedOutcome> perform(deed::Wifi wifi, Announce announce);
    Task<DeedOutcome> perform(deed::RunShortcut shortcut, Announce announce);
    /// A text file in the user's documents.
    Task<DeedOutcome> perform(deed::Note note, Announce announce);
    /// A note goes to the trash, or gets another line.
    DeedOutcome removeNote(const QString &name);
    DeedOutcome addToNote(const QString &name, const QString &line);
    /// The line that says this; the others stay.
    DeedOutcome takeFromNote(const QString &name, const QString &line);
    /// How full it is.
    Task<DeedOutcome> battery();

private:
    void noteUndo(const QString &about, const std::function<bool()> &undo);
    std::optional<QString> noteCalled(const QString &name) const;
    DeedOutcome failed(const Error &error, const QString &ifMissing = {});

    SkillIO &io_;
    Desktop &desktop_;
};

} // namespace vebo
