#pragma once

#include <memory>
#include <optional>

#include <xcb/xcb.h>

/// Small helpers for talking to the X server over Qt's own connection.
namespace vebo::X11 {

/// Null where Qt draws without an X server, as in most tests.
xcb_connection_t *connection();
xcb_window_t root();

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

/// Whether anybody mixes the transparent parts of windows with what lies beneath.
bool hasCompositor();

} // namespace vebo::X11
