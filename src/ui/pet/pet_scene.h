#pragma once

#include "ui/pet/pet_cue.h"
#include "ui/pet/pet_space.h"
#include "ui/pet/pet_timeline.h"

namespace vebo {

/// What the pet does between leaving the notch and hiding in it again.
struct PetScene {
    QPointF place;            ///< where it works below the notch
    std::vector<PetKey> keys; ///< their poses count from the place where it works
    double hidingTime;        ///< when it is back in the notch
};

/// The scenes in which the pet stays in one place: all but `leftBehind` and `scan`.
PetScene petScene(const PetCue &cue, const PetSpace &space);

} // namespace vebo
