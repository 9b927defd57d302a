#pragma once

#include "ui/pet/dust_canvas.h"
#include "ui/pet/pet_stage_model.h"

namespace vebo::PetPainter {

/// Starts the canvas anew with the pet as it is so many seconds into its scene.
void draw(DustCanvas &canvas, double scale, const PetStageModel::Scene &scene, double time);

} // namespace vebo::PetPainter
