/*
 * Asks the X server for its root window and for a compositor, over the connection that Qt has
 * opened.
 */
#include "platform/linux/x11.h"

#include <QGuiApplication>

namespace vebo::X11 {

xcb_connection_t *connection() {
    const auto *x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
    return x11 ? x11->connection() : nullptr;
}

// Needs a connection, so callers have to rule out null first.
xcb_window_t root() {
    return xcb_setup_roots_iterator(xcb_get_setup(connection())).data->root;
}

bool hasCompositor() {
    // A compositor owns this selection while it runs. The atom is asked for once and kept.
    static const xcb_atom_t selection = [] {
        constexpr std::string_view name = "_NET_WM_CM_S0";
        const auto atom = reply(xcb_intern_atom_reply,
                                xcb_intern_atom(connection(), false, name.size(), name.data()));
        return atom ? atom->atom : xcb_atom_t(XCB_ATOM_NONE);
    }();
    const auto owner =
        reply(xcb_get_selection_owner_reply, xcb_get_selection_owner(connection(), selection));
    return owner && owner->owner != XCB_WINDOW_NONE;
}

} // namespace vebo::X11
