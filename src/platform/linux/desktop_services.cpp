/*
 * Lists which of the compositor, session bus, key store and sound are missing, looking at one
 * after the other. The key store is looked for only when there is a bus to ask.
 */
#include "platform/desktop_services.h"

#include "platform/linux/dbus/dbus.h"
#include "platform/linux/pulse/pulse_server.h"
#include "platform/linux/x11/x11.h"

namespace vebo {

static Task<bool> hasKeyStore() {
    QStringList names;
    // Services that the bus could start on demand count too, as a key store need not be running
    // yet.
    for (const char *which : {"ListNames", "ListActivatableNames"})
        names += (co_await DBus::ask(DBus::sessionBus(), which)).toStringList();
    co_return std::ranges::any_of(names, [](const QString &name) {
        return name == "org.freedesktop.secrets" || name.startsWith("org.kde.kwalletd");
    });
}

static Task<bool> hasSound(Clock &clock) {
    const Completion<> answer;
    const PulseServer server(clock, PA_SUBSCRIPTION_MASK_NULL, [answer] { answer.complete(); });
    co_await answer;
    // Asked only after the server's first call, as before that it may still be connecting.
    co_return server.isConnected();
}

Task<QList<DesktopService>> missingServices(Clock &clock) {
    QList<DesktopService> missing;
    // Without a connection to an X server there is nothing to ask, and no compositor is reported
    // missing.
    if (X11::connection() && !X11::compositor())
        missing += DesktopService::compositor;
    if (!QDBusConnection::sessionBus().isConnected())
        missing += DesktopService::dbus;
    else if (!co_await hasKeyStore())
        missing += DesktopService::keyStore;
    if (!co_await hasSound(clock))
        missing += DesktopService::sound;
    co_return missing;
}

} // namespace vebo
