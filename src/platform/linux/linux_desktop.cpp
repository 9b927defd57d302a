#include "platform/desktop.h"

#include "platform/desktop_limits.h"
#include "platform/linux/atspi/atspi_accessibility.h"
#include "platform/linux/dbus/linux_devices.h"
#include "platform/linux/dbus/linux_session.h"
#include "platform/linux/dbus/mpris_music.h"
#include "platform/linux/dbus/mpris_players.h"
#include "platform/linux/dbus/portal_capture.h"
#include "platform/linux/music/player_process.h"
#include "platform/linux/ocr_process.h"
#include "platform/linux/pulse/pulse_volume.h"
#include "platform/linux/x11/x11_capture.h"
#include "platform/linux/x11/x11_input_watch.h"
#include "platform/linux/x11/x11_keyboard.h"
#include "platform/linux/x11/x11_mouse.h"
#include "platform/linux/x11/x11_text_bridge.h"
#include "platform/linux/x11/x11_windows.h"
#include "platform/linux/xdg/linux_applications.h"

namespace vebo {

Desktop Desktop::real(Clock &clock) {
    auto keyboard = std::make_unique<X11Keyboard>(clock);
    auto text = std::make_unique<X11TextBridge>(clock, *keyboard);
    const std::shared_ptr<ScreenCapture> capture = DesktopLimits::isWayland()
                                                       ? std::make_shared<PortalCapture>(clock)
                                                       : std::make_shared<X11Capture>(clock);
    return {
        .applications = std::make_unique<LinuxApplications>(),
        .windows = std::make_unique<X11Windows>(clock),
        .keyboard = std::move(keyboard),
        .text = std::move(text),
        .volume = std::make_unique<PulseVolume>(clock),
        .players = std::make_unique<MprisPlayers>(),
        .music = std::make_unique<MprisMusic>(),
        .playback = std::make_unique<PlayerProcess>(clock),
        .devices = std::make_unique<LinuxDevices>(),
        .session = std::make_unique<LinuxSession>(clock, capture),
        .capture = capture,
        .textRecognizer = std::make_shared<OcrProcess>(clock),
        .accessibility = std::make_shared<AtSpiAccessibility>(),
        .mouse = std::make_shared<X11Mouse>(),
        .inputWatch = std::make_shared<X11InputWatch>(),
    };
}

} // namespace vebo
