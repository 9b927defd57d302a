#pragma once

#include "base/clock.h"
#include "base/error.h"
#include "screen/perceive/picture_change.h"
#include "screen/perceive/screen_shot.h"

namespace vebo {

/// Watches one display. Frames are taken when they are asked for, so it costs nothing in between.
class ScreenStream {
public:
    ScreenStream(Clock &clock, Desktop &desktop)
        : clock_(clock)
        , desktop_(desktop) {}

    /// Turns to the display with this point on it.
    void start(QPointF point);
    const QRectF &displayFrame() const { return display_; }

    /// The display as it is now, with all its pixels.
    Task<Result<ScreenImage>> current();

    /// What is awaited after an action.
    struct Change {
        QImage before;
        QRectF place; ///< on the screen: elsewhere, others may be at work
        Motion motion = {};
    };
    /// Waits until the place has changed and come to rest, and gives the part that differs from
    /// before, in fractions of the display from its top left corner. Gives up after `patience`
    /// without any change, and after `timeout` in any case.
    Task<std::optional<QRectF>> settle(Change change, milliseconds patience, milliseconds timeout);

private:
    Clock &clock_;
    Desktop &desktop_;
    QRectF display_;
};

} // namespace vebo
