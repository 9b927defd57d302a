#pragma once

#include "base/clock.h"
#include "platform/windows.h"

namespace vebo {

/// Asks the window manager, which moves and closes windows for others by a common protocol.
class X11Windows : public Windows {
public:
    explicit X11Windows(Clock &clock)
        : clock_(clock) {}

    QList<AppWindow> list() override;
    std::optional<AppWindow> active() override;
    std::optional<AppWindow> at(QPointF point) override;
    bool ownHasKeyboard() override;
    bool ownHasPointer() override;
    Task<Result<>> activate(quint32 window) override;
    void close(quint32 window) override;
    Task<Result<>> arrange(quint32 window, WindowAction action) override;

private:
    /// Within a second.
    Task<bool> comesTrue(std::function<bool()> condition);

    Clock &clock_;
};

} // namespace vebo
