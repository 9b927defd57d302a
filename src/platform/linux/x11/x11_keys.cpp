#include "platform/linux/x11/x11_keys.h"

#include <X11/keysym.h>

namespace vebo::X11 {

static constexpr std::array<std::pair<Qt::KeyboardModifier, quint16>, 4> modifierBits{{
    {Qt::ShiftModifier, XCB_MOD_MASK_SHIFT},
    {Qt::ControlModifier, XCB_MOD_MASK_CONTROL},
    {Qt::AltModifier, XCB_MOD_MASK_1},
    {Qt::MetaModifier, XCB_MOD_MASK_4},
}};

/// Letters, digits and the space bar have the number of their character.
static xcb_keysym_t symbol(Qt::Key key) {
    static const QHash<Qt::Key, xcb_keysym_t> named{
        {Qt::Key_Escape, XK_Escape},
        {Qt::Key_Return, XK_Return},
        {Qt::Key_Tab, XK_Tab},
        {Qt::Key_Backspace, XK_BackSpace},
        {Qt::Key_Delete, XK_Delete},
        {Qt::Key_Insert, XK_Insert},
        {Qt::Key_Left, XK_Left},
        {Qt::Key_Right, XK_Right},
        {Qt::Key_Up, XK_Up},
        {Qt::Key_Down, XK_Down},
        {Qt::Key_Home, XK_Home},
        {Qt::Key_End, XK_End},
        {Qt::Key_PageUp, XK_Page_Up},
        {Qt::Key_PageDown, XK_Page_Down},
        {Qt::Key_Control, XK_Control_L},
        {Qt::Key_Shift, XK_Shift_L},
        {Qt::Key_Alt, XK_Alt_L},
        {Qt::Key_Meta, XK_Super_L},
    };
    if (key >= Qt::Key_F1 && key <= Qt::Key_F12)
        return XK_F1 + (key - Qt::Key_F1);
    return key <= 0xFF ? QChar(key).toLower().unicode() : named.value(key, XK_VoidSymbol);
}

/// Each key has its symbols in columns: alone and with Shift in the first layout, and then both in
/// the second one.
enum class Column : quint8 { first, firstWithShift, second, secondWithShift };

/// The symbols of `count` keys from the first one on.
static QList<xcb_keysym_t> symbols(xcb_keycode_t first, quint8 count,
                                   Column column = Column::first) {
    QList<xcb_keysym_t> all;
    const auto layout =
        reply(xcb_get_keyboard_mapping_reply, xcb_get_keyboard_mapping(connection(), first, count));
    if (layout && layout->keysyms_per_keycode > int(column))
        for (int i = 0; i < count; ++i)
            all += xcb_get_keyboard_mapping_keysyms(
                layout.get())[i * layout->keysyms_per_keycode + int(column)];
    return all;
}

xcb_keysym_t symbol(xcb_keycode_t key) {
    return symbols(key, 1).value(0);
}

bool isModifier(xcb_keysym_t symbol) {
    return (symbol >= XK_Shift_L && symbol <= XK_Hyper_R) ||
           (symbol >= XK_ISO_Lock && symbol <= XK_ISO_Level5_Lock) || symbol == XK_Num_Lock ||
           symbol == XK_Mode_switch;
}

Qt::KeyboardModifier modifier(xcb_keysym_t symbol) {
    static const QHash<xcb_keysym_t, Qt::KeyboardModifier> all{
        {XK_Shift_L, Qt::ShiftModifier},     {XK_Shift_R, Qt::ShiftModifier},
        {XK_Control_L, Qt::ControlModifier}, {XK_Control_R, Qt::ControlModifier},
        {XK_Alt_L, Qt::AltModifier},         {XK_Alt_R, Qt::AltModifier},
        {XK_Super_L, Qt::MetaModifier},      {XK_Super_R, Qt::MetaModifier},
    };
    return all.value(symbol, Qt::NoModifier);
}

static xcb_keycode_t keyCode(Qt::Key key, Column column) {
    const xcb_setup_t *setup = xcb_get_setup(connection());
    const qsizetype index =
        symbols(setup->min_keycode, setup->max_keycode - setup->min_keycode + 1, column)
            .indexOf(symbol(key));
    return index < 0 ? 0 : xcb_keycode_t(setup->min_keycode + index);
}

xcb_keycode_t keyCode(Qt::Key key) {
    return keyCode(key, Column::first);
}

static bool isSecondLayoutInUse() {
    const auto pointer = reply(xcb_query_pointer_reply, xcb_query_pointer(connection(), root()));
    return pointer && (pointer->mask >> 13 & 3) == 1;
}

KeyStroke strokeFor(Qt::Key key) {
    using enum Column;
    QList<std::pair<Column, bool>> columns{{first, false}, {firstWithShift, true}};
    if (isSecondLayoutInUse())
        columns =
            QList<std::pair<Column, bool>>{{second, false}, {secondWithShift, true}} + columns;
    for (const auto &[column, withShift] : std::as_const(columns))
        if (const xcb_keycode_t code = keyCode(key, column))
            return {code, withShift};
    return {};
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

Qt::KeyboardModifiers modifiersHeld() {
    const auto pointer = reply(xcb_query_pointer_reply, xcb_query_pointer(connection(), root()));
    return pointer ? modifiers(pointer->mask) : Qt::KeyboardModifiers();
}

} // namespace vebo::X11
