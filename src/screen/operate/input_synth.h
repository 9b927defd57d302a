#pragma once

#include <QPointF>

#include "base/clock.h"
#include "base/error.h"

namespace vebo {

class Mouse;

/// Gestures of the mouse, at a pace that programs follow. A task that is ended lets its button go.
class InputSynth {
public:
    InputSynth(Clock &clock, Mouse &mouse)
        : clock_(clock)
        , mouse_(mouse) {}

    /// Brings the pointer there in a moment, slowing down.
    Task<Result<>> glide(QPointF target);
    /// Where the pointer is.
    Task<Result<>> click(Qt::MouseButton button);
    /// From where the pointer is, in a straight line.
    Task<Result<>> dragTo(QPointF end);
    /// Draws through the points with the button down, and tells of every sixth that it has reached.
    Task<Result<>> drag(QList<QPointF> points, std::function<void(QPointF)> moved);

private:
    Clock &clock_;
    Mouse &mouse_;
};

} // namespace vebo
