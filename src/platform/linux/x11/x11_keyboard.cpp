#include "platform/linux/x11/x11_keyboard.h"

#include <xcb/xtest.h>

#include "platform/linux/x11/x11_keys.h"

namespace vebo {

namespace {

/// Those that the user holds, who may just have given an order with them. They would turn Ctrl+V
/// into something else.
QList<xcb_keycode_t> heldModifiers() {
    const auto pressed = X11::reply(xcb_query_keymap_reply, xcb_query_keymap(X11::connection()));
    const auto modifiers =
        X11::reply(xcb_get_modifier_mapping_reply, xcb_get_modifier_mapping(X11::connection()));
    QList<xcb_keycode_t> held;
    if (!pressed || !modifiers)
        return held;
    const xcb_keycode_t *const codes = xcb_get_modifier_mapping_keycodes(modifiers.get());
    for (int i = 0; i < xcb_get_modifier_mapping_keycodes_length(modifiers.get()); ++i)
        if (codes[i] && pressed->keys[codes[i] / 8] >> codes[i] % 8 & 1)
            held += codes[i];
    return held;
}

} // namespace

Result<> X11Keyboard::press(QKeyCombination keys) {
    if (!X11::has(&xcb_test_id))
        return failure(Error::Code::unavailable, {}, "no X server that takes keys");
    QList<xcb_keycode_t> codes;
    for (const auto &[modifier, key] : {std::pair{Qt::ControlModifier, Qt::Key_Control},
                                        {Qt::AltModifier, Qt::Key_Alt},
                                        {Qt::ShiftModifier, Qt::Key_Shift},
                                        {Qt::MetaModifier, Qt::Key_Meta}})
        if (keys.keyboardModifiers().testFlag(modifier))
            codes += X11::keyCode(key);
    codes += X11::keyCode(keys.key());
    if (codes.contains(0))
        return failure(Error::Code::notFound, {}, "the keyboard has no such key");
    const auto send = [](quint8 event, xcb_keycode_t key) {
        xcb_test_fake_input(X11::connection(), event, key, XCB_CURRENT_TIME, XCB_NONE, 0, 0, 0);
    };
    for (const xcb_keycode_t key : heldModifiers())
        send(XCB_KEY_RELEASE, key);
    for (const xcb_keycode_t key : codes)
        send(XCB_KEY_PRESS, key);
    std::ranges::reverse(codes);
    for (const xcb_keycode_t key : codes)
        send(XCB_KEY_RELEASE, key);
    xcb_flush(X11::connection());
    return {};
}

} // namespace vebo
