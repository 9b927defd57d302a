#pragma once

#include <optional>

#include <QString>

#include "model/deeds/effect.h"
#include "model/deeds/reads.h"
#include "model/deeds/values.h"

/// The computer's settings and shortcuts.
namespace vebo::deed {

struct Volume {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    VolumeChange change;
    bool operator==(const Volume &) const = default;
};
struct Brightness {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    bool up = true;
    bool operator==(const Brightness &) const = default;
};
struct DarkMode {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    std::optional<bool> on; ///< absent: the other one
    bool operator==(const DarkMode &) const = default;
};
struct Wifi {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::taking;
    bool on = true;
    bool operator==(const Wifi &) const = default;
};
struct Bluetooth {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::taking;
    bool on = true;
    bool operator==(const Bluetooth &) const = default;
};
/// Do not disturb.
struct Focus {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    bool on = true;
    bool operator==(const Focus &) const = default;
};
struct SettingsPane {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::none;
    QString page;
    bool operator==(const SettingsPane &) const = default;
};
/// A page of Vebo's own settings, as NotchPage calls it.
struct OwnSettings {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::none;
    QString page;
    bool operator==(const OwnSettings &) const = default;
};
/// Of Vebo's voice.
struct SpeakingSpeed {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    int step = 0; ///< 1 for faster, -1 for slower, 0 for the usual one
    bool operator==(const SpeakingSpeed &) const = default;
};
struct Battery {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::none;
    bool operator==(const Battery &) const = default;
};
struct LockScreen {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    bool operator==(const LockScreen &) const = default;
};
struct SleepDisplay {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    bool operator==(const SleepDisplay &) const = default;
};
struct RunShortcut {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::lasting;
    QString name;
    bool operator==(const RunShortcut &) const = default;
};

} // namespace vebo::deed
