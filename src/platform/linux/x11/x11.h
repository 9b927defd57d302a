#pragma once

#include <array>
#include <memory>

#include <QList>
#include <xcb/xcb.h>

/// Small helpers for talking to the X server over Qt's own connection.
namespace vebo::X11 {

/// Null where Qt draws without an X server, as in most tests.
xcb_connection_t *connection();
xcb_window_t root();

struct Disconnect {
    void operator()(xcb_connection_t *connection) const { xcb_disconnect(connection); }
};
/// Another connection, for a thread of its own; null where there is no server.
std::unique_ptr<xcb_connection_t, Disconnect> connect();

/// Ask before the first request to an extension: a server without it closes the connection.
/// `has(&xcb_dpms_id)`
bool has(xcb_extension_t *extension);

template <typename Reply>
struct FreeReply {
    void operator()(Reply *reply) const { free(reply); }
};
template <typename Reply>
using ReplyPointer = std::unique_ptr<Reply, FreeReply<Reply>>;

/// The answer to a request, or null: `reply(xcb_query_pointer_reply, xcb_query_pointer(…))`.
template <typename Reply, typename Cookie>
ReplyPointer<Reply> reply(Reply *(*receive)(xcb_connection_t *, Cookie, xcb_generic_error_t **),
                          Cookie cookie) {
    return ReplyPointer<Reply>(receive(connection(), cookie, nullptr));
}

/// The same on another connection.
template <typename Reply, typename Cookie>
ReplyPointer<Reply> reply(xcb_connection_t *other,
                          Reply *(*receive)(xcb_connection_t *, Cookie, xcb_generic_error_t **),
                          Cookie cookie) {
    return ReplyPointer<Reply>(receive(other, cookie, nullptr));
}

xcb_atom_t atom(const char *name);

/// Made by this program.
bool isOwn(xcb_window_t window);
bool isOfSameClient(xcb_window_t one, xcb_window_t other);

/// The window with the keyboard.
xcb_window_t focus();
/// Whether a key, or a click, would go to one of this program's windows now.
bool ownHasKeyboard();
bool ownHasPointer();
/// Whether another program has taken the whole keyboard, as a locker or an open menu does.
bool isKeyboardGrabbed();

/// What stands in a property of the window, as text or as numbers; empty when it has none.
QByteArray text(xcb_window_t window, const char *property);
QList<quint32> numbers(xcb_window_t window, const char *property);
/// Whether a property such as "_NET_WM_STATE" names this among others.
bool lists(xcb_window_t window, const char *property, const char *name);

/// The one that the user works in, as the window manager tells; none without a server. While it is
/// one of Vebo's own, the answer stays what it was at the last call.
xcb_window_t activeWindow();

/// A "source indication": window managers do at once what the user wants.
constexpr quint32 fromUser = 2;

/// Asks the window manager for something that concerns this window.
void ask(xcb_window_t window, const char *message, std::array<quint32, 5> data);

/// The window that holds a selection such as "CLIPBOARD"; none when nobody does.
xcb_window_t owner(const char *selection);
/// That of whoever mixes the transparent parts of windows with what lies beneath, if anybody does.
xcb_window_t compositor();

} // namespace vebo::X11
