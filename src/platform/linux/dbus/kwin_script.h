#pragma once

#include <functional>

#include <QPoint>

#include "base/task.h"

/// Plasma's window manager runs small scripts for other programs. On Wayland that is the only way
/// to learn of windows that aren't X11's.
namespace vebo::KWinScript {

/// Says whenever it may have changed whether the window in front fills the screen with this place,
/// which is in points from the upper left corner.
Task<> followFullScreen(QPoint place, std::function<void(bool isFilled)> tell);

} // namespace vebo::KWinScript
