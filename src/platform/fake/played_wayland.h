#pragma once

#include <QtGlobal>

namespace vebo {

/// While it exists, `DesktopLimits` answers as on Wayland. A program of Wayland's own is in front,
/// unless the test has an active window in the private desktop.
struct PlayedWayland {
    PlayedWayland() { qputenv("WAYLAND_DISPLAY", "played"); }
    ~PlayedWayland() { qunsetenv("WAYLAND_DISPLAY"); }
    Q_DISABLE_COPY_MOVE(PlayedWayland)
};

} // namespace vebo
