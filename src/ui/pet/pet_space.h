#pragma once

#include <QList>
#include <QRectF>

#include "ui/pet/pet_pose.h"

namespace vebo {

/// Where the pet plays: around the notch, which lies above y = 0 with x = 0 in its middle.
struct PetSpace {
    double halfWidth = 95; ///< of the notch
    double height = 32;    ///< of the notch
    double corner = 9;     ///< the radius of its lower corners
    QList<QRectF> obstacles{};
    double petSize = 36; ///< its usual diameter

    /// How far what is drawn below the notch's line reaches to a side: the notch or an obstacle.
    double reach() const;

    /// Whether the pet would overlap the notch or an obstacle. Inside the notch nothing is in its
    /// way; `notch` is a space whose notch counts there instead of this one's.
    bool blocks(const PetPose &pose, const PetSpace *notch = nullptr) const;

    bool operator==(const PetSpace &) const = default;
};

} // namespace vebo
