#pragma once

#include <QKeyCombination>

#include "platform/linux/x11/x11.h"

/// Keys as the X server knows them: by a code, and by the "symbol" that the user's layout gives to
/// each.
namespace vebo::X11 {

/// What the key gives without any other.
xcb_keysym_t symbol(xcb_keycode_t key);

bool isModifier(xcb_keysym_t symbol);
/// Qt::NoModifier for all other keys.
Qt::KeyboardModifier modifier(xcb_keysym_t symbol);

/// 0 when the first layout has no key that gives this by itself.
xcb_keycode_t keyCode(Qt::Key key);

struct KeyStroke {
    xcb_keycode_t code = 0; ///< when no key gives it
    bool withShift = false;
};
/// In the layout that is in use; where that has none, as a Cyrillic one has no "Z", in the first.
KeyStroke strokeFor(Qt::Key key);

/// The held modifiers, out of the bits that come with each event.
Qt::KeyboardModifiers modifiers(quint16 state);
quint16 state(Qt::KeyboardModifiers modifiers);
Qt::KeyboardModifiers modifiersHeld();

} // namespace vebo::X11
