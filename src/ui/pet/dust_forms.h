#pragma once

#include "ui/pet/pet_dust.h"

namespace vebo::PetDust {

/// A grain where it would be if the pet were a plain ball, and all that a form needs to know.
struct BallGrain {
    const Grain &grain;
    const PetPose &pose;
    const PetSpace &space;
    double time;
    double turn;
    QPointF body;
    double radius;  ///< of the ball
    QPointF onBall; ///< from the body, in radii
    QPointF ball;   ///< from the body, in points, as the ball breathes
    double depth;
};

/// The grain in the pose's form. Its point counts from the body.
Spot inForm(const BallGrain &at);

} // namespace vebo::PetDust
