#pragma once

#include <optional>

#include <QRectF>
#include <QString>

#include "model/values/step_action.h"

namespace vebo {

/// One place on the screen that the buddy visits.
struct BuddyStop {
    QPointF point;
    std::optional<QRectF> ring = {}; ///< round the target, where its size is known
    QString label = {};
    StepAction action = StepAction::look;
};

} // namespace vebo
