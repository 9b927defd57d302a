#include "platform/desktop_services.h"

#include <QDBusConnection>

#include "platform/linux/x11.h"

namespace vebo {

QList<DesktopService> missingServices() {
    QList<DesktopService> missing;
    if (X11::connection() && !X11::hasCompositor())
        missing += DesktopService::compositor;
    if (!QDBusConnection::sessionBus().isConnected())
        missing += DesktopService::dbus;
    return missing;
}

} // namespace vebo
