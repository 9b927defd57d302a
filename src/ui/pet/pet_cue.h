#pragma once

#include <optional>

#include <QPointF>

namespace vebo {

enum class PetSceneKind {
    leftBehind, ///< startled by the closed notch, it streams back in
    weave,      ///< feeds the notch with a fountain of dust
    whirl,      ///< spins into a disk
    scan,       ///< sweeps a beam from the notch's end
    bloom,      ///< opens like a flower: a job is finished
    droop,      ///< sags, hot and red: a job has failed
    knock,      ///< knocks and looks up: somebody waits for the user
    chime,      ///< rings
    groove,     ///< dances
    nap         ///< sleeps, hanging from the notch
};

/// Important news, worth waiting for the end of another scene.
constexpr bool isPriority(PetSceneKind kind) {
    using enum PetSceneKind;
    return kind == leftBehind || kind == bloom || kind == droop || kind == knock;
}

/// What the pet does while an agent works.
constexpr bool isCoding(PetSceneKind kind) {
    using enum PetSceneKind;
    return kind == weave || kind == whirl || kind == scan;
}

/// A scene that is to be played.
struct PetCue {
    PetSceneKind kind;
    std::optional<QPointF> from{}; ///< where the pet was left behind
    double fromSize = 30;
    bool mirrored = false; ///< scans on the left
    bool heated = false;   ///< whirls hot, for a job that takes long
    double side = 0;       ///< -1 and 1 play it beside the notch instead of below it

    bool operator==(const PetCue &) const = default;
};

} // namespace vebo
