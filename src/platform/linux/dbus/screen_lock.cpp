#include "platform/screen_lock.h"

#include <utility>

#include <QDBusConnection>

namespace vebo {

ScreenLock::ScreenLock() {
    for (const char *name : {"org.freedesktop.ScreenSaver", "org.gnome.ScreenSaver",
                             "org.cinnamon.ScreenSaver", "org.mate.ScreenSaver"})
        QDBusConnection::sessionBus().connect({}, {}, name, "ActiveChanged", this,
                                              SLOT(update(bool)));
}

void ScreenLock::update(bool isLocked) {
    if (std::exchange(isLocked_, isLocked) != isLocked)
        Q_EMIT changed(isLocked);
}

} // namespace vebo
