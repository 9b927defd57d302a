#pragma once

#include <algorithm>
#include <cmath>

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

    /// How far what is drawn below the notch's line reaches to a side: the notch or an obstacle.
    double reach() const {
        double farthest = halfWidth;
        for (const QRectF &box : obstacles)
            farthest = std::max(farthest, box.right());
        return farthest;
    }

    /// Whether the pet would overlap the notch or an obstacle. Inside the notch nothing is in its
    /// way; `notch` is a space whose notch counts there instead of this one's.
    bool blocks(const PetPose &pose, const PetSpace *notch = nullptr) const {
        if (std::abs(pose.x) <= (notch ? notch : this)->halfWidth && pose.y <= 0)
            return false;
        const auto isHit = [&pose](const QRectF &box) {
            const double right = pose.x - std::clamp(pose.x, box.left(), box.right());
            const double down = pose.y - std::clamp(pose.y, box.top(), box.bottom());
            return std::hypot(right, down) < 0.8 * pose.size / 2;
        };
        return isHit({-halfWidth, -1 - height, 2 * halfWidth, height + 1}) ||
               std::ranges::any_of(obstacles, isHit);
    }

    bool operator==(const PetSpace &) const = default;
};

} // namespace vebo
