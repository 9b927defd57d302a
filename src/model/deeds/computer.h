#pragma once

#include <optional>

#include <QString>

#include "model/deeds/deed_case.h"
#include "model/deeds/values.h"

/// The computer's settings and shortcuts.
namespace vebo::deed {

struct Volume {
    VEBO_DEED(Volume, nothing, reversible)
    VolumeChange change;
};
struct Brightness {
    VEBO_DEED(Brightness, nothing, reversible)
    bool up = true;
};
struct DarkMode {
    VEBO_DEED(DarkMode, nothing, reversible)
    std::optional<bool> on; ///< absent: the other one
};
struct Wifi {
    VEBO_DEED(Wifi, nothing, taking)
    bool on = true;
};
struct Bluetooth {
    VEBO_DEED(Bluetooth, nothing, taking)
    bool on = true;
};
/// Do not disturb.
struct Focus {
    VEBO_DEED(Focus, nothing, reversible)
    bool on = true;
};
struct SettingsPane {
    VEBO_DEED(SettingsPane, nothing, reversible)
    QString page;
};
/// A page of Vebo's own settings, as NotchPage calls it.
struct OwnSettings {
    VEBO_DEED(OwnSettings, nothing, reversible)
    QString page;
};
/// Of Vebo's voice.
struct SpeakingSpeed {
    VEBO_DEED(SpeakingSpeed, nothing, reversible)
    int step = 0; ///< 1 for faster, -1 for slower, 0 for the usual one
};
struct Battery {
    VEBO_DEED(Battery, nothing, none)
};
struct LockScreen {
    VEBO_DEED(LockScreen, nothing, reversible)
};
struct SleepDisplay {
    VEBO_DEED(SleepDisplay, nothing, reversible)
};
struct RunShortcut {
    VEBO_DEED(RunShortcut, nothing, lasting)
    QString name;
    Found found = {};
};

} // namespace vebo::deed
