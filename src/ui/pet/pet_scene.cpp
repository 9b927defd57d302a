/*
 * Holds the scripts of the scenes that the pet plays in one place. petScene() picks one by the
 * cue's kind and returns the place, the keys with their times, poses and easings, and the time of
 * hiding, which comes after the last key. Only the nap's place depends on the space; the cue's
 * side and heat adjust the poses.
 */
#include "ui/pet/pet_scene.h"

#include <algorithm>

namespace vebo {

// A key doesn't inherit from the one before: a field left out has PetPose's default, so a pose
// that is held must be written out again in full. Where the dust returns to the ball, the key with
// amount back at 0 still names the form, and only a later key may drop it; keep to this when
// adding keys.
PetScene petScene(const PetCue &cue, const PetSpace &space) {
    using namespace PetEase;
    using enum MascotMood;
    using enum DustForm;
    const bool isBelow = cue.side == 0;
    // Beside the notch the movements are smaller: drop(32) is 32 points below it but 6.4 beside
    // it.
    const auto room = [isBelow](double below, double beside) { return isBelow ? below : beside; };
    const auto drop = [&](double depth) { return room(1, 0.2) * depth; };
    // Beside the notch this looks back across: on side 1, to its right, the face turns left.
    const QPointF up = isBelow ? QPointF(0, -1) : QPointF(-cue.side, -0.2); // at the notch

    // clang-format off
    switch (cue.kind) {
    // The fountain is held from 1.3 to 3.4 seconds by two keys that differ only in the look, which
    // drifts to the right meanwhile.
    case PetSceneKind::weave:
        return {.place = {0, 34}, .keys = {
            {0.55, {.trail = 0.18}, easeOut},
            {0.8, {.look = up, .mood = thinking}, easeInOut},
            {1.3, {.look = up, .mood = thinking, .form = fountain, .amount = 1, .spin = 1.2, .glow = 0.5, .sway = room(1.5, 0.6)}, easeInOut},
            {3.4, {.look = up + QPointF(0.3, 0), .mood = thinking, .form = fountain, .amount = 1, .spin = 1.2, .glow = 0.5, .sway = room(1.5, 0.6)}, linear},
            {3.8, {.mood = done, .form = fountain, .spin = 0.6}, easeInOut},
            {4.1, {.mood = done}, easeInOut},
        }, .hidingTime = 4.5};

    case PetSceneKind::whirl: {
        // Only a heated cue reddens and shakes the disk. The last key halves the heat to 0.325
        // and, by leaving shake out, ends the shaking.
        const double heat = cue.heated ? 0.65 : 0;
        const double shake = cue.heated ? 0.6 : 0;
        return {.place = {0, 38}, .keys = {
            {0.55, {.form = disk, .trail = 0.18}, easeOut},
            {1.15, {.look = {0, 0.5}, .mood = thinking, .form = disk, .amount = 1, .spin = 4.5, .glow = 0.9, .heat = heat, .shake = shake}, easeIn},
            {3.3, {.look = {0.4, 0.5}, .mood = thinking, .form = disk, .amount = 1, .spin = 4.5, .glow = 0.9, .heat = heat, .shake = shake}, linear},
            {3.85, {.mood = done, .form = disk, .spin = 0.6, .heat = heat / 2}, easeOut},
        }, .hidingTime = 4.4};
    }

    // The bloom opens by 0.95 seconds and creeps on to 1.08, slightly past its full form, before
    // it springs back into the ball. The face is dimmed to 0.6 while the dust is out.
    case PetSceneKind::bloom:
        return {.place = {0, 54}, .keys = {
            {0.45, {.mood = done, .form = bloom, .trail = 0.3, .glow = 0.6}, easeOut},
            {0.95, {.mood = done, .form = bloom, .amount = 1, .spin = 2.4, .face = 0.6, .glow = 1}, easeOut},
            {1.45, {.y = drop(2), .mood = done, .form = bloom, .amount = 1.08, .spin = 1.6, .face = 0.6, .glow = 0.9}, linear},
            {1.95, {.mood = done, .form = bloom, .spin = 1.2, .glow = 0.5}, overshoot},
            {2.45, {.mood = done, .glow = 0.2}, easeInOut},
        }, .hidingTime = 2.9};

    // Sinks and reddens, hangs almost without spin until 1.95 seconds, then shakes itself: the
    // mood returns to idle, the spin jumps to 2 and the heat fades in steps from 1 over 0.6 and
    // 0.15 to none.
    case PetSceneKind::droop:
        return {.place = {0, 44}, .keys = {
            {0.45, {.mood = error, .form = droop, .trail = 0.15, .heat = 0.8}, easeIn},
            {1.1, {.y = drop(3), .look = {0, 0.7}, .mood = error, .form = droop, .amount = 1, .spin = 0.12, .heat = 1}, easeOut},
            {1.95, {.y = drop(4), .look = {0, 0.7}, .mood = error, .form = droop, .amount = 1, .spin = 0.12, .heat = 1}, linear},
            {2.2, {.y = drop(2), .form = droop, .amount = 0.7, .spin = 2, .heat = 0.6, .shake = 2.6}, easeInOut},
            {2.55, {.form = droop, .spin = 0.6, .heat = 0.15}, overshoot},
            {2.85, {.look = up}, easeInOut},
        }, .hidingTime = 3.35};

    // Comes close and grows from 36 to 62 points, then swells to 69 twice, at 1.27 and 1.54
    // seconds, as its two knocks. Amount is held at 0.55 throughout. The last key lies 10 points
    // above the place, on the way back to the notch.
    case PetSceneKind::knock:
        return {.place = {0, 40}, .keys = {
            {0.45, {.mood = waiting, .trail = 0.18}, easeOut},
            {0.95, {.y = drop(32), .size = 62, .mood = waiting, .form = ripple}, easeInOut},
            {1.15, {.y = drop(32), .size = 62, .mood = waiting, .form = ripple, .amount = 0.55, .glow = 0.5}, easeOut},
            {1.27, {.y = drop(32), .size = 69, .mood = waiting, .form = ripple, .amount = 0.55, .glow = 0.5}, easeOut},
            {1.42, {.y = drop(32), .size = 62, .mood = waiting, .form = ripple, .amount = 0.55, .glow = 0.5}, easeIn},
            {1.54, {.y = drop(32), .size = 69, .mood = waiting, .form = ripple, .amount = 0.55, .glow = 0.5}, easeOut},
            {1.7, {.y = drop(32), .size = 62, .mood = waiting, .form = ripple, .amount = 0.55, .glow = 0.5}, easeIn},
            {2, {.y = drop(32), .size = 62, .look = up, .mood = waiting, .form = ripple, .amount = 0.55, .glow = 0.5}, easeInOut},
            {2.55, {.y = drop(32), .size = 62, .look = up, .mood = waiting, .form = ripple, .amount = 0.55, .glow = 0.5}, linear},
            {2.8, {.y = drop(32), .size = 62, .look = up, .mood = waiting, .form = ripple}, easeInOut},
            {3.25, {.y = drop(-10), .mood = waiting}, easeIn},
        }, .hidingTime = 3.55};

    // Works 20 points left of the middle, whereas groove works 24 points to its right.
    case PetSceneKind::chime:
        return {.place = {-20, 34}, .keys = {
            {0.5, {.mood = speaking, .form = ripple, .trail = 0.18}, easeOut},
            {0.85, {.mood = speaking, .form = ripple, .amount = 1, .spin = 1.4, .glow = 0.7, .sway = room(2, 0.8)}, easeInOut},
            {2.5, {.look = {0.3, 0}, .mood = speaking, .form = ripple, .amount = 1, .spin = 1.4, .glow = 0.7, .sway = room(2, 0.8)}, linear},
            {2.85, {.mood = done, .form = ripple}, easeInOut},
        }, .hidingTime = 3.3};

    // The bob makes it hop while the beat is held, about 2.1 times a second as PetPose::hop() has
    // it, 4 points high below the notch and 2 beside it.
    case PetSceneKind::groove:
        return {.place = {24, 34}, .keys = {
            {0.5, {.mood = done, .form = beat, .trail = 0.18}, easeOut},
            {0.85, {.mood = done, .form = beat, .amount = 1, .spin = 1.6, .glow = 0.45, .sway = room(3, 1.5), .bob = room(4, 2)}, easeInOut},
            {3, {.look = {-0.4, 0}, .mood = done, .form = beat, .amount = 1, .spin = 1.6, .glow = 0.45, .sway = room(3, 1.5), .bob = room(4, 2)}, linear},
            {3.3, {.mood = done, .form = beat}, easeInOut},
        }, .hidingTime = 3.75};

    case PetSceneKind::nap: {
        constexpr double radius = PetPose::usualSize / 2;
        // Halfway to the notch's right end, but with the ball at least 4 points inside it: a half
        // width of 95 gives 47.5, one of 40 gives 18. The height leaves 6 points between the notch
        // and the ball.
        return {.place = {std::min(space.halfWidth - radius - 4, space.halfWidth / 2), radius + 6}, .keys = {
            {0.8, {.mood = sleeping, .form = drip, .trail = 0.2, .spin = 0.15}, easeOut},
            {1.5, {.mood = sleeping, .form = drip, .amount = 1, .spin = 0.12, .sway = 1.2}, easeInOut},
            {8.6, {.mood = sleeping, .form = drip, .amount = 1, .spin = 0.12, .sway = 1.2}, linear},
            {8.8, {.mood = listening, .form = drip, .amount = 0.4, .spin = 2.5, .shake = 2.6, .sway = 1.2}, easeOut},
            {9.2, {.y = drop(6), .mood = listening, .form = drip, .spin = 1}, easeOut},
        }, .hidingTime = 9.6};
    }

    // These two move about and have no fixed place, so they must not be passed in: the end of the
    // function is declared unreachable.
    case PetSceneKind::leftBehind:
    case PetSceneKind::scan:
        break;
    }
    // clang-format on
    Q_UNREACHABLE();
}

} // namespace vebo
