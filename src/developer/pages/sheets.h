#pragma once

#include <QImage>

#include "ui/pet/pet_cue.h"
#include "ui/pet/pet_ring.h"

/// Pictures of all that is painted, side by side.
namespace vebo {

/// All mascots below each other, their moods side by side, each at a few times.
QImage mascotSheet(int side, double scale);

/// The pet's stage frame by frame, each with its time, over a dark wallpaper and a light one.
QImage petSheet(PetSceneKind kind, double scale);
QImage petSheet(PetRingKind kind, double scale);

/// Everything that the pen can draw, in the very strokes that it makes.
QImage silhouetteSheet();

} // namespace vebo
