#pragma once

#include <array>

#include "ui/pet/pet_space.h"
#include "ui/pet/pet_timeline.h"

/// Where the grains are that the pet is made of. Nothing is kept from one frame to the next.
namespace vebo::PetDust {

constexpr int grainCount = 180;

/// One of the grains that are spread evenly over a ball of radius 1.
struct Grain {
    double y;     ///< its height on the ball
    double ring;  ///< the radius of the circle on which it turns
    double angle; ///< its place on that circle
    double seed;  ///< three numbers from 0 to 1 that make it differ from the others
    double seed2;
    double seed3;
    int lag; ///< how far back in the comet's tail it flies, from 0 to 15
};

/// A grain in one frame.
struct Spot {
    QPointF point;
    double depth = 0; ///< 0 at the back of the ball, 1 in front
    double grow = 1;  ///< times its usual radius
    double shine = 1; ///< times its usual opacity
    QPointF body{};   ///< the middle of the pet that it follows
    double size = 0;  ///< of that pet
};

const std::array<Grain, grainCount> &grains();

/// `time` is in seconds from the start of the scene.
std::array<Spot, grainCount> spots(const PetTimeline &timeline, double time, const PetSpace &space);

/// The nearest place for a grain that is on the screen and out of the notch and the obstacles, on
/// the side of them where the pet's body is.
QPointF clearance(QPointF point, QPointF body, const PetSpace &space);

} // namespace vebo::PetDust
