#pragma once

#include <functional>

#include <QPoint>

#include "base/task.h"

/// Whether a window that isn't X11's fills a screen, as only the desktops can tell on Wayland. Each
/// says so at first, and whenever it may have changed.
namespace vebo::FullScreen {

/// By the bar at the top of GNOME's main screen, which makes way for such a window. Ends only if
/// the bar can't be found.
Task<> followOnGnome(std::function<void(bool isFilled)> tell);

/// Of the screen with this place, which is in points from the upper left corner. Plasma's window
/// manager runs small scripts for other programs.
Task<> followOnPlasma(QPoint place, std::function<void(bool isFilled)> tell);

} // namespace vebo::FullScreen
