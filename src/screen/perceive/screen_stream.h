#pragma once

#include "base/clock.h"
#include "base/error.h"
#include "screen/perceive/frame_signature.h"
#include "screen/perceive/screen_shot.h"

namespace vebo {

/// Watches one display. Frames are taken when they are asked for, so it costs nothing in between.
class ScreenStream {
public:
    ScreenStream(Clock &clock, Desktop &desktop);

    /// Turns to the display with this point on it.
    void start(QPointF point);
    const QRectF &displayFrame() const { return display_; }

    /// The display as it is now, with all its pixels.
    Task<Result<ScreenImage>> current();
    /// Nothing when the screen can't be seen.
    Task<std::optional<FrameSignature>> signature();

    /// Waits until the screen has changed and come to rest, and gives the region that differs from
    /// the baseline. Gives up after `patience` without any change, and after `timeout` in any case.
    Task<std::optional<QRectF>> settle(FrameSignature baseline, milliseconds patience,
                                       milliseconds timeout);

private:
    Clock &clock_;
    Desktop &desktop_;
    QRectF display_;
};

} // namespace vebo
