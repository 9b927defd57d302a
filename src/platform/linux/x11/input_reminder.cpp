#include "platform/linux/x11/input_reminder.h"

#include "platform/linux/x11/x11.h"

namespace vebo {

InputReminder::InputReminder(QWindow &window, std::function<void()> remind)
    : window_(window)
    , remind_(std::move(remind)) {
    window.installEventFilter(this);
}

QRegion InputReminder::changed(const QRegion &area) {
    constexpr int timeToHear = 100;
    told_ = 0;
    telling_.start(timeToHear, this);
    isMarked_ = !isMarked_;
    return isMarked_ ? area.xored(QRect(0, 0, 1, 1)) : area;
}

bool InputReminder::eventFilter(QObject *, QEvent *event) {
    if (event->type() == QEvent::UpdateRequest || event->type() == QEvent::Expose)
        remind_();
    return false;
}

void InputReminder::timerEvent(QTimerEvent *) {
    const int step = told_;
    if (step == 0)
        remind_();
    else if (step == 1)
        sendPicture();
    else
        showWindow();
    told_ = step + 1;
    if (step == 2)
        telling_.stop();
}

/// The same as the last.
void InputReminder::sendPicture() {
    const auto window = xcb_window_t(window_.winId());
    const xcb_gcontext_t context = xcb_generate_id(X11::connection());
    const quint32 tellsNothing = 0;
    xcb_create_gc(X11::connection(), context, window, XCB_GC_GRAPHICS_EXPOSURES, &tellsNothing);
    xcb_copy_area(X11::connection(), window, window, context, 0, 0, 0, 0, 1, 1);
    xcb_free_gc(X11::connection(), context);
    xcb_flush(X11::connection());
}

/// For a moment, beside the screen.
void InputReminder::showWindow() {
    const xcb_window_t window = xcb_generate_id(X11::connection());
    const quint32 isUnmanaged = 1;
    xcb_create_window(X11::connection(), XCB_COPY_FROM_PARENT, window, X11::root(), -10, -10, 1, 1,
                      0, XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT,
                      XCB_CW_OVERRIDE_REDIRECT, &isUnmanaged);
    xcb_map_window(X11::connection(), window);
    xcb_destroy_window(X11::connection(), window);
    xcb_flush(X11::connection());
}

} // namespace vebo
