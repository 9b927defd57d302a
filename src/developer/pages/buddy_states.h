#pragma once

#include <functional>

#include "model/buddy/buddy_controller.h"

namespace vebo {

/// Four steps round a point.
QList<BuddyStop> madeUpStops(QPointF middle);

struct BuddyState {
    QString name;
    std::function<void(BuddyController &)> setUp;
};

/// All that the buddy can show, on a screen of this size at the origin.
inline constexpr QSize buddyScreen{900, 560};
QList<BuddyState> buddyStates();

} // namespace vebo
