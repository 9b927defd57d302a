#include "platform/linux/x11_keyboard.h"

#include <xcb/xtest.h>

#include "platform/linux/x11.h"

namespace vebo {

namespace {

/// The number by which X knows a letter, or the sign on a key: letters and digits have their own.
xcb_keysym_t symbol(Qt::Key key) {
    switch (key) {
    case Qt::Key_Return:
        return 0xFF0D;
    case Qt::Key_Left:
        return 0xFF51;
    case Qt::Key_Right:
        return 0xFF53;
    case Qt::Key_Control:
        return 0xFFE3;
    case Qt::Key_Shift:
        return 0xFFE1;
    case Qt::Key_Alt:
        return 0xFFE9;
    case Qt::Key_Meta:
        return 0xFFEB;
    default:
        return xcb_keysym_t(QChar(key).toLower().unicode());
    }
}

/// The key that gives this symbol without another; 0 when the layout has none.
xcb_keycode_t code(Qt::Key key) {
    const xcb_setup_t *setup = xcb_get_setup(X11::connection());
    const xcb_keycode_t first = setup->min_keycode;
    const auto count = quint8(setup->max_keycode - first + 1);
    const auto layout = X11::reply(xcb_get_keyboard_mapping_reply,
                                   xcb_get_keyboard_mapping(X11::connection(), first, count));
    if (!layout)
        return 0;
    const xcb_keysym_t *symbols = xcb_get_keyboard_mapping_keysyms(layout.get());
    for (int i = 0; i < count; ++i)
        if (symbols[i * layout->keysyms_per_keycode] == symbol(key))
            return xcb_keycode_t(first + i);
    return 0;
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
            codes += code(key);
    codes += code(keys.key());
    if (codes.contains(0))
        return failure(Error::Code::notFound, {}, "the keyboard has no such key");
    const auto send = [](quint8 event, xcb_keycode_t key) {
        xcb_test_fake_input(X11::connection(), event, key, XCB_CURRENT_TIME, XCB_NONE, 0, 0, 0);
    };
    for (const xcb_keycode_t key : codes)
        send(XCB_KEY_PRESS, key);
    std::ranges::reverse(codes);
    for (const xcb_keycode_t key : codes)
        send(XCB_KEY_RELEASE, key);
    xcb_flush(X11::connection());
    return {};
}

} // namespace vebo
