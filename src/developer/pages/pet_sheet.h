#pragma once

#include <QImage>

#include "ui/pet/pet_cue.h"
#include "ui/pet/pet_ring.h"

/// The pet's stage frame by frame, each with its time, over a dark wallpaper and a light one.
namespace vebo {

QImage petSheet(PetSceneKind kind, double scale);
QImage petSheet(PetRingKind kind, double scale);

} // namespace vebo
