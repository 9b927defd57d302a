/*
 * Sends requests over Qt's connection and waits for the answers, turning a failed one into null,
 * zero or an empty value. Properties are all read through text(): numbers() cuts its bytes into
 * words, and lists() and activeWindow() search those. Most helpers use the connection unchecked,
 * so ask connection() first where there may be no server. atom() and activeWindow() remember
 * things in statics without a lock, which ties them to one thread.
 */
#include "platform/linux/x11/x11.h"

#include <cstring>

#include <QGuiApplication>

namespace vebo::X11 {

xcb_connection_t *connection() {
    const auto *x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
    return x11 ? x11->connection() : nullptr;
}

xcb_window_t root() {
    // The root of the first screen, which fits the "S0" in compositor().
    return xcb_setup_roots_iterator(xcb_get_setup(connection())).data->root;
}

std::unique_ptr<xcb_connection_t, Disconnect> connect() {
    // Even a failed attempt returns an object that has to be disconnected, which reset() does
    // through the deleter.
    std::unique_ptr<xcb_connection_t, Disconnect> own(xcb_connect(nullptr, nullptr));
    if (xcb_connection_has_error(own.get()))
        own.reset();
    return own;
}

bool has(xcb_extension_t *extension) {
    const auto *found = connection() ? xcb_get_extension_data(connection(), extension) : nullptr;
    return found && found->present;
}

xcb_atom_t atom(const char *name) {
    static QHash<QByteArray, xcb_atom_t> atoms;
    auto known = atoms.constFind(name);
    if (known == atoms.cend()) {
        // With false the server creates a name that it doesn't know, so only a failed request
        // gives no atom.
        const auto answer =
            reply(xcb_intern_atom_reply,
                  xcb_intern_atom(connection(), false, quint16(std::strlen(name)), name));
        known = atoms.insert(name, answer ? answer->atom : xcb_atom_t(XCB_ATOM_NONE));
    }
    return *known;
}

bool isOwn(xcb_window_t window) {
    // The base is no window, but it carries the bits that all of this program's ids share.
    return isOfSameClient(window, xcb_get_setup(connection())->resource_id_base);
}

bool isOfSameClient(xcb_window_t one, xcb_window_t other) {
    // Bits outside the mask tell the clients apart. With mask 0x1FFFFF, 0x3A00007 and 0x3A00012
    // differ only inside it and match; 0x3C00007 differs outside.
    return ((one ^ other) & ~xcb_get_setup(connection())->resource_id_mask) == 0;
}

xcb_window_t focus() {
    const auto answer = reply(xcb_get_input_focus_reply, xcb_get_input_focus(connection()));
    return answer ? answer->focus : xcb_window_t(XCB_NONE);
}

bool ownHasKeyboard() {
    return connection() && isOwn(focus());
}

/// A grab for a window that isn't shown fails in any case, and says first when there is another.
bool isKeyboardGrabbed() {
    xcb_connection_t *const x = connection();
    const xcb_window_t unseen = xcb_generate_id(x);
    // A window for input only must have depth 0 and no border.
    xcb_create_window(x, 0, unseen, root(), 0, 0, 1, 1, 0, XCB_WINDOW_CLASS_INPUT_ONLY, 0, 0,
                      nullptr);
    const auto grab =
        reply(xcb_grab_keyboard_reply, xcb_grab_keyboard(x, false, unseen, XCB_CURRENT_TIME,
                                                         XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC));
    // It was never mapped, so the grab can't have succeeded and there is nothing to release.
    xcb_destroy_window(x, unseen);
    return grab && grab->status == XCB_GRAB_STATUS_ALREADY_GRABBED;
}

bool ownHasPointer() {
    if (!connection())
        return false;
    // Goes down to the innermost window under the pointer, since the outermost may be a frame that
    // belongs to the window manager.
    xcb_window_t window = root();
    while (const auto pointer =
               reply(xcb_query_pointer_reply, xcb_query_pointer(connection(), window))) {
        if (pointer->child == XCB_WINDOW_NONE)
            break;
        window = pointer->child;
    }
    return isOwn(window);
}

QByteArray text(xcb_window_t window, const char *property) {
    // Counted in units of four bytes, so at most 256 KiB are read and the rest is cut off.
    constexpr quint32 longest = 1 << 16;
    const auto value =
        reply(xcb_get_property_reply, xcb_get_property(connection(), false, window, atom(property),
                                                       XCB_GET_PROPERTY_TYPE_ANY, 0, longest));
    if (!value)
        return {};
    // Copies the bytes, since the reply is freed on return.
    return {static_cast<const char *>(xcb_get_property_value(value.get())),
            xcb_get_property_value_length(value.get())};
}

QList<quint32> numbers(xcb_window_t window, const char *property) {
    const QByteArray bytes = text(window, property);
    // Bytes that don't fill a number are dropped: 10 bytes give 2 numbers. This suits only
    // properties of format 32.
    QList<quint32> all(bytes.size() / qsizetype(sizeof(quint32)));
    if (!all.isEmpty())
        std::memcpy(all.data(), bytes.constData(), all.size() * sizeof(quint32));
    return all;
}

bool lists(xcb_window_t window, const char *property, const char *name) {
    return numbers(window, property).contains(atom(name));
}

xcb_window_t activeWindow() {
    static xcb_window_t latest = XCB_NONE;
    if (!connection())
        return XCB_NONE;
    // With no active window this stores 0, which the list below doesn't contain, so the answer is
    // none.
    if (const xcb_window_t active = numbers(root(), "_NET_ACTIVE_WINDOW").value(0); !isOwn(active))
        latest = active;
    // Some window managers go on naming one that has been closed.
    return numbers(root(), "_NET_CLIENT_LIST").contains(latest) ? latest : xcb_window_t(XCB_NONE);
}

void ask(xcb_window_t window, const char *message, std::array<quint32, 5> data) {
    xcb_client_message_event_t event{
        .response_type = XCB_CLIENT_MESSAGE, .format = 32, .window = window, .type = atom(message)};
    std::ranges::copy(data, event.data.data32);
    // Goes to the root with these masks because the window manager listens there, not at the
    // window itself.
    xcb_send_event(connection(), false, root(),
                   XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY | XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT,
                   reinterpret_cast<const char *>(&event));
    // No answer is awaited that would push the message out, so it has to be flushed.
    xcb_flush(connection());
}

xcb_window_t owner(const char *selection) {
    const auto answer = reply(xcb_get_selection_owner_reply,
                              xcb_get_selection_owner(connection(), atom(selection)));
    return answer ? answer->owner : xcb_window_t(XCB_NONE);
}

xcb_window_t compositor() {
    return owner("_NET_WM_CM_S0");
}

} // namespace vebo::X11
