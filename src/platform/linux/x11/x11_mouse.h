#pragma once

#include "platform/mouse.h"

namespace vebo {

class X11Mouse : public Mouse {
public:
    QPointF position() override;
    Result<> moveTo(QPointF point) override;
    std::shared_ptr<void> reachThroughOwnWindows() override;
    Result<> press(Qt::MouseButton button) override;
    void release(Qt::MouseButton button) override;
    Result<> scroll(int notches) override;
};

} // namespace vebo
