#include "platform/linux/x11/input_reminder.h"

#include "platform/linux/x11/x11.h"

namespace vebo {

InputReminder::InputReminder(QWindow &window, std::function<void()> remind)
    : remind_(std::move(remind)) {
    window.installEventFilter(this);
}

QRegion InputReminder::changed(const QRegion &area) {
    constexpr int untilThePictureIsThere = 100;
    telling_.start(untilThePictureIsThere, this);
    isMarked_ = !isMarked_;
    return isMarked_ ? area.xored(QRect(0, 0, 1, 1)) : area;
}

bool InputReminder::eventFilter(QObject *, QEvent *event) {
    if (event->type() == QEvent::UpdateRequest || event->type() == QEvent::Expose)
        isTold_ = false, remind_();
    return false;
}

void InputReminder::timerEvent(QTimerEvent *) {
    if (!std::exchange(isTold_, true))
        return remind_();
    showWindow();
    telling_.stop();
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
