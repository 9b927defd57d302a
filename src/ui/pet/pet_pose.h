#pragma once

#include <cmath>
#include <numbers>

#include <QPointF>

#include "model/notch/mascot.h"

namespace vebo {

/// The shapes that the pet's dust can take.
enum class DustForm { orb, stream, fountain, disk, beam, bloom, droop, ripple, beat, drip };

/// The pet at one instant. Lengths are in points, from the middle of the notch's lower edge, with y
/// growing downwards.
struct PetPose {
    static constexpr double usualSize = 36;

    double x = 0;
    double y = 0;
    double size = usualSize; ///< the diameter of its ball of dust
    QPointF look{};          ///< where the face turns, from -1 to 1 in each direction
    MascotMood mood = MascotMood::idle;
    DustForm form = DustForm::orb;
    double amount = 0;  ///< how far the dust has left the ball for the form, from 0 to 1
    double trail = 0.1; ///< the length of the comet's tail, in seconds
    double spin = 0.35; ///< in radians a second
    double face = 1;    ///< opacity
    double glow = 0;    ///< from 0 to 1
    double heat = 0;    ///< from 0 to 1: red-hot
    double aim = 0;     ///< of the beam, in radians from straight down towards the right
    double shake = 0;   ///< fast, to and fro
    double sway = 0;    ///< slow, to and fro
    double bob = 0;     ///< the height of its hops

    /// How high a hop is at that second of the scene, from 0 to 1.
    static double hop(double time) { return std::abs(std::sin(2.1 * std::numbers::pi * time)); }

    /// Where its middle is as it shakes, sways and hops.
    QPointF body(double time) const {
        const double phase = std::numbers::pi * time;
        return {x + shake * std::sin(22 * phase) + sway * std::sin(1.1 * phase),
                y - bob * hop(time)};
    }

    bool operator==(const PetPose &) const = default;
};

} // namespace vebo
