#pragma once

#include <vector>

#include <QEasingCurve>

#include "ui/pet/pet_pose.h"

namespace vebo {

/// How the pet travels from one key to the next.
namespace PetEase {
constexpr auto linear = QEasingCurve::Linear, easeIn = QEasingCurve::InCubic,
               easeOut = QEasingCurve::OutCubic, easeInOut = QEasingCurve::InOutCubic,
               overshoot = QEasingCurve::OutBack;
}

struct PetKey {
    double time; ///< in seconds from the start of the scene
    PetPose pose;
    QEasingCurve::Type ease = PetEase::linear; ///< of the way to this key
    double arc = 0;                            ///< how far that way sags in its middle
};

/// A scene as it is played: the pet's pose at any time, and how far its dust has turned.
class PetTimeline {
public:
    explicit PetTimeline(std::vector<PetKey> keys, double startTurn = 0);

    const std::vector<PetKey> &keys() const { return keys_; }
    double duration() const { return keys_.empty() ? 0 : keys_.back().time; }

    PetPose pose(double time) const;
    double turn(double time) const; ///< in radians

private:
    std::vector<PetKey> keys_;
    std::vector<double> turns_; ///< at each sixtieth of a second
};

} // namespace vebo
