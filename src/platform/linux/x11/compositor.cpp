#include "platform/compositor.h"

#include <QDBusConnection>
#include <QGuiApplication>
#include <xcb/xfixes.h>

#include "platform/linux/x11/x11.h"

namespace vebo {

// Qt follows the compositor's coming and going too, so its connection gets the events.
Compositor::Compositor() {
    const auto *const fixes =
        X11::connection() ? xcb_get_extension_data(X11::connection(), &xcb_xfixes_id) : nullptr;
    if (!fixes) // or the screen is just going
        return;
    selectionChanged_ = fixes->first_event + XCB_XFIXES_SELECTION_NOTIFY;
    owner_ = X11::compositor();
    isThere_ = owner_;
    qGuiApp->installNativeEventFilter(this);
    // Plasma's steps aside for games and videos, and gives up its place only two seconds later.
    QDBusConnection::sessionBus().connect({}, "/Compositor", "org.kde.kwin.Compositing",
                                          "compositingToggled", this, SLOT(toggle(bool)));
}

void Compositor::toggle(bool isActive) {
    isSuspended_ = !isActive;
    update();
}

void Compositor::update() {
    const xcb_window_t owner = X11::compositor();
    const bool hasPlace = owner;
    isSuspended_ = isSuspended_ && hasPlace;
    const bool isThere = hasPlace && !isSuspended_;
    if (std::exchange(isThere_, isThere) != isThere)
        Q_EMIT changed();
    // Also with the number of its predecessor: the X server gives that again.
    if (std::exchange(owner_, owner) != owner && owner)
        Q_EMIT replaced();
}

bool Compositor::nativeEventFilter(const QByteArray &, void *message, qintptr *) {
    const auto *event = static_cast<xcb_generic_event_t *>(message);
    if ((event->response_type & 0x7F) == selectionChanged_)
        update();
    return false;
}

} // namespace vebo
