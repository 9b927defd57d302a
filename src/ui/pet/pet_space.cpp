/*
 * Measures how far the notch and its obstacles reach to the right, and tests whether a pose would
 * touch them.
 */
#include "ui/pet/pet_space.h"

#include <algorithm>
#include <cmath>

namespace vebo {

double PetSpace::reach() const {
    double farthest = halfWidth;
    for (const QRectF &box : obstacles)
        farthest = std::max(farthest, box.right());
    return farthest;
}

bool PetSpace::blocks(const PetPose &pose, const PetSpace *notch) const {
    if (std::abs(pose.x) <= (notch ? notch : this)->halfWidth && pose.y <= 0)
        return false;
    const auto isHit = [&pose](const QRectF &box) {
        // Clamping finds the box's point nearest to the pet. Only 0.8 of its radius counts: at
        // size 36, less than 14.4 points is a hit.
        const double right = pose.x - std::clamp(pose.x, box.left(), box.right());
        const double down = pose.y - std::clamp(pose.y, box.top(), box.bottom());
        return std::hypot(right, down) < 0.8 * pose.size / 2;
    };
    return isHit({-halfWidth, -1 - height, 2 * halfWidth, height + 1}) ||
           std::ranges::any_of(obstacles, isHit);
}

} // namespace vebo
