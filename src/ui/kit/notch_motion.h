#pragma once

#include <QtQmlIntegration>

#include "ui/kit/spring.h"

namespace vebo {

/// The springs on which everything in the notch moves.
class NotchMotion : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(vebo::Spring body MEMBER body CONSTANT)
    Q_PROPERTY(vebo::Spring wing MEMBER wing CONSTANT)
    Q_PROPERTY(vebo::Spring drip MEMBER drip CONSTANT)
    Q_PROPERTY(vebo::Spring page MEMBER page CONSTANT)
    Q_PROPERTY(vebo::Spring control MEMBER control CONSTANT)
    Q_PROPERTY(vebo::Spring run MEMBER run CONSTANT)
    Q_PROPERTY(vebo::Spring squash MEMBER squash CONSTANT)
    Q_PROPERTY(vebo::Spring mark MEMBER mark CONSTANT)

public:
    static constexpr Spring body{.response = 0.42, .damping = 0.8};
    static constexpr Spring wing{.response = 0.55, .damping = 0.62};
    static constexpr Spring drip{.response = 0.5, .damping = 0.72};
    static constexpr Spring page{.response = 0.38, .damping = 0.86};
    static constexpr Spring control{.response = 0.3, .damping = 0.78};
    static constexpr Spring run{.response = 0.3, .damping = 1};
    static constexpr Spring squash{.response = 0.35, .damping = 0.45}; ///< of the buddy
    static constexpr Spring mark{.response = 0.35, .damping = 0.7};
};

} // namespace vebo
