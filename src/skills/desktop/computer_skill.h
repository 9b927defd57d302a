#pragma once

#include <expected>

#include "model/deeds/computer.h"
#include "model/deeds/deed_outcome.h"
#include "model/skill_io.h"
#include "platform/desktop.h"

namespace vebo {

/// The computer's settings, its battery and the user's shortcuts. With `announce` a confirmation is
/// spoken as well as shown; a failure always is.
class ComputerSkill {
public:
    /// `restoreVolume`: whoever speaks of the volume means the one that they have set, which the
    /// microphone may have turned down.
    ComputerSkill(
        SkillIO &io, Desktop &desktop, std::function<void()> restoreVolume = [] {})
        : io_(io)
        , desktop_(desktop)
        , restoreVolume_(std::move(restoreVolume)) {}

    Task<DeedOutcome> perform(deed::Volume wish, Announce announce);
    Task<DeedOutcome> perform(deed::DarkMode style, Announce announce);
    Task<DeedOutcome> perform(deed::Brightness step, Announce announce);
    Task<DeedOutcome> perform(deed::Wifi wifi, Announce announce);
    Task<DeedOutcome> perform(deed::Bluetooth bluetooth, Announce announce);
    Task<DeedOutcome> perform(deed::Focus focus, Announce announce);
    Task<DeedOutcome> perform(deed::SpeakingSpeed speed, Announce announce);
    Task<DeedOutcome> perform(deed::RunShortcut shortcut, Announce announce);
    /// Which shortcut is meant. Or that there is none, which the user has been told.
    std::expected<deed::RunShortcut, DeedOutcome> find(const deed::RunShortcut &wish,
                                                       const QString &said) const;
    /// How full it is.
    Task<DeedOutcome> battery();

private:
    Task<DeedOutcome> stepBrightness(int step, Announce announce);
    void note(const QString &told, const WayBack &undo, const History::Changeable &changeable = {});
    DeedOutcome failed(const Error &error, const QString &ifMissing = {});

    SkillIO &io_;
    Desktop &desktop_;
    const std::function<void()> restoreVolume_;
};

} // namespace vebo
