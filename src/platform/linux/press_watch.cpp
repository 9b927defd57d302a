#include "platform/press_watch.h"

#include <QAbstractNativeEventFilter>
#include <QGuiApplication>

#include "platform/linux/x11.h"

// Last, since it defines everyday words as macros.
#include <X11/extensions/XInput2.h>

namespace vebo {

namespace {

Display *display() {
    const auto *x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
    return x11 ? x11->display() : nullptr;
}

void selectPresses(bool selected) {
    unsigned char mask[XIMaskLen(XI_LASTEVENT)] = {};
    if (selected)
        XISetMask(mask, XI_RawButtonPress);
    XIEventMask events{XIAllMasterDevices, sizeof mask, mask};
    XISelectEvents(display(), DefaultRootWindow(display()), &events, 1);
    XFlush(display());
}

bool isOverOwnWindow() {
    xcb_window_t window = X11::root();
    while (const auto pointer =
               X11::reply(xcb_query_pointer_reply, xcb_query_pointer(X11::connection(), window))) {
        if (pointer->child == XCB_WINDOW_NONE)
            break;
        window = pointer->child;
    }
    return X11::isOwn(window);
}

} // namespace

class PressWatch::Filter : public QAbstractNativeEventFilter {
public:
    explicit Filter(std::function<void()> pressedElsewhere)
        : pressedElsewhere_(std::move(pressedElsewhere)) {
        int event = 0;
        int error = 0;
        XQueryExtension(display(), "XInputExtension", &opcode_, &event, &error);
        qGuiApp->installNativeEventFilter(this);
        selectPresses(true);
    }
    ~Filter() override { selectPresses(false); }

private:
    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override {
        const auto *event = static_cast<xcb_ge_generic_event_t *>(message);
        const bool isPress = (event->response_type & 0x7F) == XCB_GE_GENERIC &&
                             event->extension == opcode_ && event->event_type == XI_RawButtonPress;
        if (isPress && !isOverOwnWindow())
            QMetaObject::invokeMethod(&alive_, pressedElsewhere_, Qt::QueuedConnection);
        return isPress;
    }

    std::function<void()> pressedElsewhere_; // may destroy this object, hence from the event loop
    QObject alive_;
    int opcode_ = 0;
};

PressWatch::PressWatch(std::function<void()> pressedElsewhere) {
    if (display())
        filter_ = std::make_unique<Filter>(std::move(pressedElsewhere));
}

PressWatch::~PressWatch() = default;

} // namespace vebo
