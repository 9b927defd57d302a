#include "platform/linux/x11/x11_selection.h"

#include <chrono>

#include <poll.h>

#include "platform/linux/x11/x11.h"
#include "platform/text_bridge.h"

namespace vebo::X11Selection {

namespace {

constexpr milliseconds limit = 2s;
constexpr qsizetype mostBytes = 256 << 20;

/// A program of its own in the eyes of the X server.
class Reader {
public:
    explicit Reader(const char *selection)
        : connection_(X11::connect())
        , x_(connection_.get()) {
        if (!x_)
            return;
        window_ = xcb_generate_id(x_);
        const uint32_t events = XCB_EVENT_MASK_PROPERTY_CHANGE;
        xcb_create_window(x_, XCB_COPY_FROM_PARENT, window_,
                          xcb_setup_roots_iterator(xcb_get_setup(x_)).data->root, 0, 0, 1, 1, 0,
                          XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT, XCB_CW_EVENT_MASK,
                          &events);
        selection_ = atom(selection);
        data_ = atom("VEBO_DATA");
        pieces_ = atom("INCR");
    }

    bool isOpen() const { return window_ != XCB_NONE; }

    xcb_atom_t atom(const char *name) {
        const auto reply = X11::reply(x_, xcb_intern_atom_reply,
                                      xcb_intern_atom(x_, false, uint16_t(strlen(name)), name));
        return reply ? reply->atom : xcb_atom_t(XCB_ATOM_NONE);
    }
    QString name(xcb_atom_t atom) {
        const auto reply = X11::reply(x_, xcb_get_atom_name_reply, xcb_get_atom_name(x_, atom));
        return reply ? QString::fromLatin1(xcb_get_atom_name_name(reply.get()),
                                           xcb_get_atom_name_name_length(reply.get()))
                     : QString();
    }

    /// The selection in this form; nothing when its owner has no such form or doesn't answer.
    std::optional<QByteArray> read(xcb_atom_t form) {
        xcb_convert_selection(x_, window_, selection_, form, data_, XCB_CURRENT_TIME);
        const auto answer = next<xcb_selection_notify_event_t>(
            XCB_SELECTION_NOTIFY, [&](const auto &event) { return event.target == form; });
        if (!answer || answer->property == XCB_NONE)
            return std::nullopt;
        auto [type, bytes] = takeData();
        if (type != pieces_)
            return bytes;
        // It comes in pieces, each after the last one was taken; an empty one is the end.
        QByteArray all;
        while (all.size() < mostBytes) {
            if (!next<xcb_property_notify_event_t>(XCB_PROPERTY_NOTIFY, [&](const auto &event) {
                    return event.atom == data_ && event.state == XCB_PROPERTY_NEW_VALUE;
                }))
                return std::nullopt;
            const QByteArray piece = takeData().second;
            if (piece.isEmpty())
                return all;
            all += piece;
        }
        return std::nullopt;
    }

private:
    std::pair<xcb_atom_t, QByteArray> takeData() {
        const auto reply =
            X11::reply(x_, xcb_get_property_reply,
                       xcb_get_property(x_, true, window_, data_, XCB_GET_PROPERTY_TYPE_ANY, 0,
                                        mostBytes / 4));
        if (!reply)
            return {};
        return {reply->type,
                {static_cast<const char *>(xcb_get_property_value(reply.get())),
                 xcb_get_property_value_length(reply.get())}};
    }

    template <typename Event, typename Wanted>
    X11::ReplyPointer<Event> next(uint8_t type, Wanted isWanted) {
        while (true) {
            xcb_flush(x_);
            while (X11::ReplyPointer<xcb_generic_event_t> event{xcb_poll_for_event(x_)})
                if ((event->response_type & 0x7F) == type &&
                    isWanted(reinterpret_cast<const Event &>(*event)))
                    return X11::ReplyPointer<Event>(reinterpret_cast<Event *>(event.release()));
            const auto left =
                std::chrono::duration_cast<milliseconds>(end_ - std::chrono::steady_clock::now());
            pollfd input{xcb_get_file_descriptor(x_), POLLIN, 0};
            if (left <= 0ms || xcb_connection_has_error(x_) ||
                poll(&input, 1, int(left.count())) <= 0)
                return nullptr;
        }
    }

    std::unique_ptr<xcb_connection_t, X11::Disconnect> connection_;
    xcb_connection_t *x_;
    xcb_window_t window_ = XCB_NONE;
    xcb_atom_t selection_ = 0, data_ = 0, pieces_ = 0;
    std::chrono::steady_clock::time_point end_ = std::chrono::steady_clock::now() + limit;
};

} // namespace

QMap<QString, QByteArray> readAll(const char *selection) {
    QMap<QString, QByteArray> all;
    Reader reader(selection);
    const auto forms = reader.isOpen() ? reader.read(reader.atom("TARGETS")) : std::nullopt;
    if (!forms)
        return all;
    if (const auto text = reader.read(reader.atom("UTF8_STRING")))
        all["text/plain"] = *text;
    for (qsizetype i = 0; i + 4 <= forms->size(); i += 4) {
        xcb_atom_t form = 0;
        memcpy(&form, forms->constData() + i, 4);
        const QString type = reader.name(form);
        const bool isData = type.contains('/') || type == TextBridge::secretMark;
        if (!isData || type.startsWith("text/plain"))
            continue;
        if (const auto bytes = reader.read(form))
            all[type] = *bytes;
    }
    return all;
}

QString readText(const char *selection) {
    Reader reader(selection);
    const auto text = reader.isOpen() ? reader.read(reader.atom("UTF8_STRING")) : std::nullopt;
    return QString::fromUtf8(text.value_or(QByteArray()));
}

} // namespace vebo::X11Selection
