#pragma once

#include "model/notch/notch_geometry.h"
#include "model/notch/notch_layout.h"
#include "model/notch/notch_page.h"
#include "model/pet_signals.h"
#include "ui/pet/pet_space.h"

namespace vebo {

/// The room around the notch as that looks now.
struct PetStageLayout {
    PetSpace space;     ///< with all that is in the pet's way
    PetSpace ringSpace; ///< what the light runs round, with the drip as its only obstacle
    bool hasDrip;

    static PetStageLayout measure(const NotchGeometry &notch, const NotchLayout &layout);
};

/// The notch has closed on this page, and left the pet where the page had its mascot.
PetEvent leftBehindOn(NotchPage page, QSizeF notch);

} // namespace vebo
