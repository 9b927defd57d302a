#pragma once

#include <functional>

#include "base/task.h"

/// The bar at the top of GNOME's main screen, as it describes itself to screen readers. It makes
/// way for a window that fills that screen: on Wayland, nothing else tells of one.
namespace vebo::GnomeBar {

/// Says at first, and whenever it changes, whether the bar is there. Ends only if it can't be
/// found.
Task<> follow(std::function<void(bool isThere)> tell);

} // namespace vebo::GnomeBar
