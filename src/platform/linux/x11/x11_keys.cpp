#include "platform/linux/x11/x11_keys.h"

#include <X11/keysym.h>

namespace vebo::X11 {

namespace {

constexpr std::array<std::pair<Qt::KeyboardModifier, quint16>, 4> modifierBits{{
    {Qt::ShiftModifier, XCB_MOD_MASK_SHIFT},
    {Qt::ControlModifier, XCB_MOD_MASK_CONTROL},
    {Qt::AltModifier, XCB_MOD_MASK_1},
    {Qt::MetaModifier, XCB_MOD_MASK_4},
}};

/// Letters, digits and the space bar have the number of their character.
xcb_keysym_t symbol(Qt::Key key) {
    switch (key) {
    case Qt::Key_Escape:
        return XK_Escape;
    case Qt::Key_Return:
        return XK_Return;
    case Qt::Key_Insert:
        return XK_Insert;
    case Qt::Key_Left:
        return XK_Left;
    case Qt::Key_Right:
        return XK_Right;
    case Qt::Key_Control:
        return XK_Control_L;
    case Qt::Key_Shift:
        return XK_Shift_L;
    case Qt::Key_Alt:
        return XK_Alt_L;
    case Qt::Key_Meta:
        return XK_Super_L;
    default:
        return key <= 0xFF ? QChar(key).toLower().unicode() : XK_VoidSymbol;
    }
}

/// The symbols of `count` keys from the first one on.
QList<xcb_keysym_t> symbols(xcb_keycode_t first, quint8 count) {
    QList<xcb_keysym_t> all;
    const auto layout =
        reply(xcb_get_keyboard_mapping_reply, xcb_get_keyboard_mapping(connection(), first, count));
    if (layout)
        for (int i = 0; i < count; ++i)
            all += xcb_get_keyboard_mapping_keysyms(layout.get())[i * layout->keysyms_per_keycode];
    return all;
}

} // namespace

xcb_keysym_t symbol(xcb_keycode_t key) {
    return symbols(key, 1).value(0);
}

xcb_keycode_t keyCode(Qt::Key key) {
    const xcb_setup_t *setup = xcb_get_setup(connection());
    const qsizetype index = symbols(setup->min_keycode, setup->max_keycode - setup->min_keycode + 1)
                                .indexOf(symbol(key));
    return index < 0 ? 0 : xcb_keycode_t(setup->min_keycode + index);
}

Qt::KeyboardModifiers modifiers(quint16 state) {
    Qt::KeyboardModifiers held;
    for (const auto &[modifier, bit] : modifierBits)
        held.setFlag(modifier, state & bit);
    return held;
}

quint16 state(Qt::KeyboardModifiers modifiers) {
    quint16 bits = 0;
    for (const auto &[modifier, bit] : modifierBits)
        if (modifiers.testFlag(modifier))
            bits |= bit;
    return bits;
}

} // namespace vebo::X11
