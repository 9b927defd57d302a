/*
 * Measures how long there has been no input, from the events of a Wayland compositor. A connection
 * of its own binds the seat and the idle notifier, asks for a notification after a short pause,
 * and reads the events in Qt's event loop. They set or clear one time stamp, from which the
 * returned function computes its answer.
 */
#include "platform/linux/wayland/input_pauses.h"

#include <optional>

#include <QSocketNotifier>
#include <wayland-client.h>

namespace vebo {

namespace {

constexpr milliseconds shortest = 100ms;

/// The protocol, as far as it is used here; the letters are the types of arguments.
const wl_interface *noObjects[] = {nullptr};
const wl_message pauseRequests[] = {{"destroy", "", noObjects}};
const wl_message pauseEvents[] = {{"idled", "", noObjects}, {"resumed", "", noObjects}};
const wl_interface pause{"ext_idle_notification_v1", 1, 1, pauseRequests, 2, pauseEvents};
// One entry for each letter of "nuo": the new object, the number, which has no interface, and the
// seat.
const wl_interface *pauseLengthSeat[] = {&pause, nullptr, &wl_seat_interface};
const wl_message notifierRequests[] = {{"destroy", "", noObjects},
                                       {"get_idle_notification", "nuo", pauseLengthSeat}};
const wl_interface notifier{"ext_idle_notifier_v1", 1, 2, notifierRequests, 0, nullptr};
// The request's index in `notifierRequests`, where "destroy" is 0.
constexpr quint32 getIdleNotification = 1;

/// A connection to the compositor.
struct Connection {
    SystemClock clock;
    wl_display *display = wl_display_connect(nullptr);
    std::unique_ptr<QSocketNotifier> news;
    QList<wl_proxy *> objects;
    void *seat = nullptr, *pauses = nullptr;
    std::optional<milliseconds> lastInput; ///< while none has followed

    Connection() {
        if (!display)
            return;
        wl_registry *const registry = wl_display_get_registry(display);
        objects += reinterpret_cast<wl_proxy *>(registry);
        static constexpr wl_registry_listener offers{take, [](void *, wl_registry *, quint32) {}};
        wl_registry_add_listener(registry, &offers, this);
        // Waits until the compositor has announced its globals, so that take() has run for them
        // before the test below.
        wl_display_roundtrip(display);
        if (seat && pauses)
            follow();
    }
    Q_DISABLE_COPY(Connection)
    ~Connection() {
        // The proxies belong to the display, so they have to go before it is disconnected.
        std::ranges::for_each(objects, wl_proxy_destroy);
        if (display)
            wl_display_disconnect(display);
    }

    static void take(void *self, wl_registry *registry, quint32 name, const char *interface,
                     quint32) {
        auto *const connection = static_cast<Connection *>(self);
        for (const auto &[wanted, object] : {std::pair(&wl_seat_interface, &connection->seat),
                                             std::pair(&notifier, &connection->pauses)})
            if (!*object && qstrcmp(interface, wanted->name) == 0) {
                *object = wl_registry_bind(registry, name, wanted, 1);
                connection->objects += static_cast<wl_proxy *>(*object);
            }
    }

    void follow() {
        using Event = void (*)(void *self, wl_proxy *);
        static constexpr Event idled = [](void *self, wl_proxy *) {
            auto *const connection = static_cast<Connection *>(self);
            // The event comes when the pause has already lasted that long: at an uptime of 5000 ms
            // the last input was at 4900 ms.
            connection->lastInput = connection->clock.uptime() - shortest;
        };
        static constexpr Event resumed = [](void *self, wl_proxy *) {
            static_cast<Connection *>(self)->lastInput.reset();
        };
        // libwayland picks the handler by the event's index, so the order must be that of
        // `pauseEvents`. It keeps the pointer, hence the static array.
        static void (*events[])() = {reinterpret_cast<void (*)()>(idled),
                                     reinterpret_cast<void (*)()>(resumed)};
        // The null takes the place of the new object's id, which libwayland fills in.
        objects += wl_proxy_marshal_flags(static_cast<wl_proxy *>(pauses), getIdleNotification,
                                          &pause, 1, 0, nullptr, quint32(shortest.count()), seat);
        wl_proxy_add_listener(objects.last(), events, this);
        wl_display_flush(display);
        news = std::make_unique<QSocketNotifier>(wl_display_get_fd(display), QSocketNotifier::Read);
        QObject::connect(news.get(), &QSocketNotifier::activated, [this] {
            // A socket whose other end is closed stays readable, so the notifier would fire
            // without end.
            if (wl_display_dispatch(display) < 0) // the compositor has ended
                news->setEnabled(false);
        });
    }
};

} // namespace

std::function<milliseconds()> timeSinceInput() {
    // Shared, because a std::function must be copyable and the connection isn't; its listeners
    // hold its address.
    return [connection = std::make_shared<Connection>()] {
        const std::optional<milliseconds> &lastInput = connection->lastInput;
        return lastInput ? connection->clock.uptime() - *lastInput : 0ms;
    };
}

} // namespace vebo
