#pragma once

#include "ui/pet/dust_canvas.h"
#include "ui/pet/pet_ring.h"

namespace vebo::PetPainter {

/// Starts the canvas anew with the light as it is at that second; empty while it pauses.
void drawRing(DustCanvas &canvas, double scale, PetRingKind kind, const PetSpace &space,
              double time);

} // namespace vebo::PetPainter
