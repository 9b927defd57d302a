#pragma once

#include <functional>

#include <QRect>

#include "base/clock.h"

/// The top of the main screen, where desktops show things of their own that are no windows of X11.
/// Places are in points from the upper left corner.
namespace vebo::TopEdge {

/// Says at first, and whenever it changes, whether a window fills the screen, for which GNOME's bar
/// makes way; and where a notification ends that hangs under the bar, 0 once that is gone.
Task<> followOnGnome(Clock &clock, std::function<void(bool isFilled)> tell,
                     std::function<void(int end)> tellNotification);

/// The same of the screen with this place. Plasma's window manager runs small scripts for other
/// programs.
Task<> followOnPlasma(QPoint place, std::function<void(bool isFilled)> tell);

/// Shows a black strip that takes no clicks, and says whenever the pointer comes there or leaves.
Task<> drawOnPlasma(QRect strip, std::function<void(bool isThere)> tellPointer);

} // namespace vebo::TopEdge
