#include "platform/linux/x11/x11_copy_watch.h"

#include <QGuiApplication>
#include <xcb/xfixes.h>

#include "platform/linux/x11/x11.h"

namespace vebo {

// Qt follows the clipboard's owner too, so its connection gets the events.
X11CopyWatch::X11CopyWatch(std::function<void()> copied)
    : copied_(std::move(copied)) {
    if (!X11::has(&xcb_xfixes_id))
        return;
    copy_ = xcb_get_extension_data(X11::connection(), &xcb_xfixes_id)->first_event +
            XCB_XFIXES_SELECTION_NOTIFY;
    qGuiApp->installNativeEventFilter(this);
}

bool X11CopyWatch::nativeEventFilter(const QByteArray &, void *message, qintptr *) {
    const auto *event = static_cast<const xcb_xfixes_selection_notify_event_t *>(message);
    if ((event->response_type & 0x7F) == copy_ && event->selection == X11::atom("CLIPBOARD") &&
        event->owner != XCB_NONE && !X11::isOwn(event->owner))
        QMetaObject::invokeMethod(&alive_, [call = copied_] { call(); }, Qt::QueuedConnection);
    return false;
}

} // namespace vebo
