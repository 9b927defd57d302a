#pragma once

#include "ui/pet/pet_space.h"

namespace vebo::PetDust {

/// The nearest place for a grain that is on the screen and out of the notch and the obstacles, on
/// the side of them where the pet's body is.
QPointF clearance(QPointF point, QPointF body, const PetSpace &space);

} // namespace vebo::PetDust
