#pragma once

#include <vector>

#include "ui/pet/pet_cue.h"
#include "ui/pet/pet_space.h"
#include "ui/pet/pet_timeline.h"

namespace vebo {

/// What the pet does between leaving the notch and hiding in it again, wherever it plays.
struct PetScene {
    /// How large a movement is below the notch, and beside it, where there is less room.
    struct Strength {
        double below = 0;
        double beside = 0;
    };

    /// The settings that only a few steps need.
    struct Details {
        double drop = 0; ///< below the place where the pet works
        double size = 0; ///< 0 for its usual one
        QPointF look{};
        bool glances = false; ///< up at the notch as well
        double face = 1;
        double heat = 0;
        double shake = 0;
        Strength sway{};
        Strength bob{};
    };

    struct Step {
        double time;
        QEasingCurve::Type ease;
        MascotMood mood;
        DustForm form;
        double amount;
        double trail;
        double spin;
        double glow;
        Details details{};
    };

    double x;     ///< of the place where the pet works below the notch
    double depth; ///< of that place
    std::vector<Step> steps;
    double hidingTime; ///< when it is back in the notch
};

/// The scenes in which the pet stays in one place: all but `leftBehind` and `scan`.
PetScene petScene(const PetCue &cue, const PetSpace &space);

} // namespace vebo
