#pragma once

#include <QtGlobal>

namespace vebo {

/// While it exists, `DesktopLimits` answers as on Wayland. A program of Wayland's own is in front,
/// unless the test has an active window in the private desktop.
struct PlayedWayland {
    explicit PlayedWayland(const char *desktop = "GNOME") {
        qputenv("WAYLAND_DISPLAY", "played");
        qputenv("XDG_CURRENT_DESKTOP", desktop);
    }
    ~PlayedWayland() {
        qunsetenv("WAYLAND_DISPLAY");
        qunsetenv("XDG_CURRENT_DESKTOP");
    }
    Q_DISABLE_COPY_MOVE(PlayedWayland)
};

} // namespace vebo
