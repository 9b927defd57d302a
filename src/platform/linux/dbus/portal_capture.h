#pragma once

#include "platform/linux/x11/x11_capture.h"

namespace vebo {

/// Pictures of the screen on Wayland, where only the desktop can take them. They show what lies on
/// top, whichever window is asked for.
class PortalCapture : public X11Capture {
public:
    explicit PortalCapture(Clock &clock)
        : X11Capture(clock)
        , clock_(clock) {}

    Task<Result<QImage>> grab(QRectF area) override;
    Task<Result<QImage>> grabWindow(AppWindow window) override { return grab(window.frame); }

private:
    Task<> serve();
    Task<Result<QImage>> shoot();

    Clock &clock_;
    QList<Completion<Result<QImage>>> waiting_; ///< for the picture that is being taken
    /// Goes on when those who wait have gone, as the desktop's file must be removed all the same.
    TaskSlot serving_;
};

} // namespace vebo
