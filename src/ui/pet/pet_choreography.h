#pragma once

#include "ui/pet/pet_cue.h"
#include "ui/pet/pet_space.h"
#include "ui/pet/pet_timeline.h"

namespace vebo {

/// The scene that the cue asks for, laid out below or beside the notch.
PetTimeline petTimeline(const PetCue &cue, const PetSpace &space);

/// Gives the scene up at that time: the pet drifts to an end of the notch and slips into it.
PetTimeline petRetreat(const PetTimeline &scene, double time, double side, const PetSpace &space);

} // namespace vebo
