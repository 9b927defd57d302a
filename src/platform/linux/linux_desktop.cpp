/*
 * Puts together the parts of the desktop that work on the real system, and chooses how the screen
 * is captured: through the portal on Wayland, through X11 elsewhere.
 */
#include "platform/desktop.h"

#include "platform/accessibility.h"
#include "platform/desktop_limits.h"
#include "platform/input_watch.h"
#include "platform/linux/dbus/portal_capture.h"
#include "platform/linux/x11/x11_capture.h"
#include "platform/mouse.h"
#include "platform/text_recognizer.h"

namespace vebo {

Desktop Desktop::real(Clock &clock) {
    // Made ahead of the rest, because the text bridge is given the keyboard by reference. Moving
    // the pointer into the Desktop below doesn't move the keyboard itself, so that reference stays
    // good.
    auto keyboard = Keyboard::ofSystem(clock);
    auto text = TextBridge::ofSystem(clock, *keyboard);
    // Shared, as the session is handed the same capture that the Desktop holds.
    const std::shared_ptr<ScreenCapture> capture = DesktopLimits::isWayland()
                                                       ? std::make_shared<PortalCapture>(clock)
                                                       : std::make_shared<X11Capture>(clock);
    return {
        .applications = Applications::ofSystem(),
        .windows = Windows::ofSystem(clock),
        .keyboard = std::move(keyboard),
        .text = std::move(text),
        .volume = OutputVolume::ofSystem(clock),
        .music = MusicPrograms::ofSystem(),
        .playback = Playback::ofSystem(clock),
        .devices = Devices::ofSystem(),
        .session = Session::ofSystem(clock, capture),
        .capture = capture,
        .textRecognizer = TextRecognizer::ofSystem(clock),
        .accessibility = Accessibility::ofSystem(),
        .mouse = Mouse::ofSystem(),
        .inputWatch = InputWatch::ofSystem(),
    };
}

} // namespace vebo
