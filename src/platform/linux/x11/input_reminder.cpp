/*
 * Repeats the input area and provokes new pictures for a while after the window has changed. Each
 * paint or expose event calls the reminder; changed() alters the area by a pixel and restarts a
 * timer, whose ticks remind, draw and show a window in turn.
 */
#include "platform/linux/x11/input_reminder.h"

#include "platform/linux/x11/x11.h"

namespace vebo {

InputReminder::InputReminder(QWindow &window, std::function<void()> remind)
    : window_(window)
    , remind_(std::move(remind)) {
    window.installEventFilter(this);
}

// The pixel alternates between (1, 0) and (0, 0), so two calls with the same area give different
// regions.
QRegion InputReminder::changed(const QRegion &area) {
    constexpr int untilThePictureIsThere = 100;
    telling_.start(untilThePictureIsThere, this);
    step_ = 0;
    isMarked_ = !isMarked_;
    return area.xored(QRect(isMarked_, 0, 1, 1));
}

bool InputReminder::eventFilter(QObject *, QEvent *event) {
    if (event->type() == QEvent::UpdateRequest || event->type() == QEvent::Expose)
        remind_();
    return false;
}

void InputReminder::timerEvent(QTimerEvent *) {
    // Kept aside, because reminding leads to changed(), which sets `step_` to 0; the count would
    // otherwise never reach 9, which is three rounds.
    const int step = step_;
    if (step % 3 == 0)
        remind_();
    else if (step % 3 == 1)
        paintNothing();
    else
        showWindow();
    step_ = step + 1;
    if (step_ == 9) // once would do, if the compositor weren't busy at times
        telling_.stop();
}

/// The compositor gets the same picture once more.
void InputReminder::paintNothing() const {
    const auto window = xcb_window_t(window_.winId());
    const xcb_gcontext_t pen = xcb_generate_id(X11::connection());
    // Drawing with this function leaves the pixels as they are.
    const quint32 nothing = XCB_GX_NOOP;
    const xcb_rectangle_t corner{0, 0, 1, 1};
    xcb_create_gc(X11::connection(), pen, window, XCB_GC_FUNCTION, &nothing);
    xcb_poly_fill_rectangle(X11::connection(), window, pen, 1, &corner);
    xcb_free_gc(X11::connection(), pen);
    xcb_flush(X11::connection());
}

/// For a moment, beside the screen.
void InputReminder::showWindow() {
    const xcb_window_t window = xcb_generate_id(X11::connection());
    // Keeps the window manager from placing or framing the window.
    const quint32 isUnmanaged = 1;
    xcb_create_window(X11::connection(), XCB_COPY_FROM_PARENT, window, X11::root(), -10, -10, 1, 1,
                      0, XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT,
                      XCB_CW_OVERRIDE_REDIRECT, &isUnmanaged);
    xcb_map_window(X11::connection(), window);
    xcb_destroy_window(X11::connection(), window);
    xcb_flush(X11::connection());
}

} // namespace vebo
