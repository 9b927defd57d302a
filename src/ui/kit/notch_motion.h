#pragma once

#include <QtQmlIntegration>

#include "base/observable.h"
#include "ui/kit/spring.h"

namespace vebo {

/// The springs on which everything in the notch moves.
class NotchMotion : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

    VEBO_CONSTANT(vebo::Spring, body, .response = 0.42, .damping = 0.8)
    VEBO_CONSTANT(vebo::Spring, wing, .response = 0.55, .damping = 0.62)
    VEBO_CONSTANT(vebo::Spring, drip, .response = 0.5, .damping = 0.72)
    VEBO_CONSTANT(vebo::Spring, page, .response = 0.38, .damping = 0.86)
    VEBO_CONSTANT(vebo::Spring, control, .response = 0.3, .damping = 0.78)
    VEBO_CONSTANT(vebo::Spring, run, .response = 0.3, .damping = 1)
    VEBO_CONSTANT(vebo::Spring, squash, .response = 0.35, .damping = 0.45) ///< of the buddy
    VEBO_CONSTANT(vebo::Spring, mark, .response = 0.35, .damping = 0.7)
};

} // namespace vebo
