#pragma once

#include <memory>

#include <QPointF>

#include "base/error.h"

namespace vebo {

/// Works the mouse as the user would.
class Mouse {
public:
    static std::unique_ptr<Mouse> ofSystem();

    virtual ~Mouse() = default;

    virtual QPointF position() = 0;
    virtual Result<> moveTo(QPointF point) = 0;

    /// While the result is kept, clicks go through Vebo's own windows to what lies below.
    [[nodiscard]] virtual std::shared_ptr<void> reachThroughOwnWindows() = 0;

    /// Whoever presses a button must release it, whatever happens meanwhile.
    virtual Result<> press(Qt::MouseButton button) = 0;
    virtual void release(Qt::MouseButton button) = 0;
    /// Turns the wheel by so many notches; upwards when positive.
    virtual Result<> scroll(int notches) = 0;
};

} // namespace vebo
