#pragma once

#include "ui/pet/pet_cue.h"
#include "ui/pet/pet_space.h"
#include "ui/pet/pet_timeline.h"

namespace vebo {

/// The scene that the cue asks for, laid out below or beside the notch.
PetTimeline petTimeline(const PetCue &cue, const PetSpace &space);

} // namespace vebo
