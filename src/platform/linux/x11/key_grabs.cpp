/*
 * Grabs keys on the root window and remembers who holds them. The list may contain the same grab
 * several times, so the server's grab ends with the last holder.
 */
#include "platform/linux/x11/key_grabs.h"

#include "platform/linux/x11/x11_keys.h"

namespace vebo::KeyGrabs {

namespace {

/// Caps Lock and Num Lock don't make another shortcut of it.
constexpr std::array<quint16, 4> locks{0, XCB_MOD_MASK_LOCK, XCB_MOD_MASK_2,
                                       XCB_MOD_MASK_LOCK | XCB_MOD_MASK_2};

QList<Grab> grabs;

bool grabOnServer(const Grab &grab) {
    bool isFree = true;
    // Goes on after a failure, so the result covers all four combinations.
    for (const quint16 lock : locks) {
        const xcb_void_cookie_t request = xcb_grab_key_checked(
            X11::connection(), false, X11::root(), X11::state(grab.modifiers) | lock, grab.key,
            XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC);
        isFree &=
            !X11::ReplyPointer<xcb_generic_error_t>(xcb_request_check(X11::connection(), request));
    }
    return isFree;
}

void ungrabOnServer(const Grab &grab) {
    for (const quint16 lock : locks)
        xcb_ungrab_key(X11::connection(), grab.key, X11::root(), X11::state(grab.modifiers) | lock);
    xcb_flush(X11::connection());
}

} // namespace

bool take(const Grab &grab) {
    grabs += grab;
    if (grabOnServer(grab))
        return true;
    // Undoes the combinations that did succeed, unless an earlier holder still needs them.
    release(grab);
    return false;
}

void release(const Grab &grab) {
    grabs.removeOne(grab);
    if (!has(grab))
        ungrabOnServer(grab);
}

bool has(const Grab &grab) {
    return grabs.contains(grab);
}

void without(const Grab &grab, const std::function<void()> &press) {
    if (!has(grab))
        return press();
    // This flushes, so the ungrab is sent before the press, which would otherwise come back to us.
    ungrabOnServer(grab);
    press();
    grabOnServer(grab);
}

} // namespace vebo::KeyGrabs
