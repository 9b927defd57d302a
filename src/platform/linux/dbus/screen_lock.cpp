#include "platform/screen_lock.h"

#include <utility>

#include <QDBusObjectPath>

#include "platform/linux/dbus/dbus.h"

namespace vebo {

ScreenLock::ScreenLock() {
    for (const char *desktop : {"freedesktop", "gnome", "cinnamon", "mate", "xfce"}) {
        const QString name = QString("org.%1.ScreenSaver").arg(desktop);
        QDBusConnection::sessionBus().connect({}, {}, name, "ActiveChanged", this,
                                              SLOT(announce(bool)));
        tasks_.start(readSaver(name));
    }
    tasks_.start(followSession());
}

Task<> ScreenLock::readSaver(QString name) {
    const QDBusConnection bus = QDBusConnection::sessionBus();
    // A call to one that is only installed would start it.
    const auto runs = co_await DBus::call(
        {bus, "org.freedesktop.DBus", "/", "org.freedesktop.DBus"}, "NameHasOwner", {name});
    if (!runs || !runs->value(0).toBool())
        co_return;
    const QString path = '/' + QString(name).replace('.', '/');
    const auto isActive = co_await DBus::call({bus, name, path, name}, "GetActive");
    if (isActive && isActive->value(0).toBool())
        announce(true);
}

Task<> ScreenLock::followSession() {
    QDBusConnection bus = QDBusConnection::systemBus();
    const QString logind = "org.freedesktop.login1", interface = logind + ".Session";
    // Signals come only from the session's own path, not from ".../session/auto".
    const auto found =
        co_await DBus::call({bus, logind, "/org/freedesktop/login1", logind + ".Manager"},
                            "GetSession", {qEnvironmentVariable("XDG_SESSION_ID", "auto")});
    if (!found)
        co_return;
    const QString path = found->value(0).value<QDBusObjectPath>().path();
    bus.connect(logind, path, interface, "Lock", this, SLOT(lock()));
    bus.connect(logind, path, interface, "Unlock", this, SLOT(unlock()));
    bus.connect(logind, path, "org.freedesktop.DBus.Properties", "PropertiesChanged", this,
                SLOT(takeProperties(QString, QVariantMap)));
    const auto properties = co_await DBus::properties({bus, logind, path, interface}, 5s);
    if (properties && properties->value("LockedHint").toBool())
        takeProperties(interface, *properties);
}

void ScreenLock::takeProperties(const QString &, const QVariantMap &properties) {
    if (!properties.contains("LockedHint"))
        return;
    isHinted_ = properties["LockedHint"].toBool();
    announce(isHinted_);
}

void ScreenLock::announce(bool isLocked) {
    isLocked = isLocked || isHinted_;
    if (std::exchange(isLocked_, isLocked) != isLocked)
        Q_EMIT changed(isLocked);
}

} // namespace vebo
