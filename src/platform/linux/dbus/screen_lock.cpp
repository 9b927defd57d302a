/*
 * Keeps one answer to whether the screen is locked, drawn from the screen savers on the session
 * bus, logind's session on the system bus and, under X11, a poll of the keyboard grab. What they
 * find goes through setLocked, which emits changed only when the answer turns over. A saver's word
 * or the LockedHint stops the poll; a bare "Lock" signal is a guess, which the poll then bears out
 * or takes back.
 */
#include "platform/screen_lock.h"

#include <utility>

#include <QDBusObjectPath>

#include "platform/desktop_limits.h"
#include "platform/linux/dbus/dbus.h"
#include "platform/linux/x11/x11.h"

namespace vebo {

ScreenLock::ScreenLock() {
    for (const char *desktop : {"freedesktop", "gnome", "cinnamon", "mate", "xfce"}) {
        const QString name = QString("org.%1.ScreenSaver").arg(desktop);
        // Connected before the state is asked for, so that a change in between isn't missed. The
        // empty service and path match any sender and object.
        QDBusConnection::sessionBus().connect({}, {}, name, "ActiveChanged", this,
                                              SLOT(announce(bool)));
        tasks_.start(readSaver(name));
    }
    tasks_.start(followSession());
}

Task<> ScreenLock::readSaver(QString name) {
    // A call to one that is only installed would start it.
    if (!(co_await DBus::ask(DBus::sessionBus(), "NameHasOwner", {name})).toBool())
        co_return;
    const DBus::Object saver = DBus::named(QDBusConnection::sessionBus(), name);
    if ((co_await DBus::ask(saver, "GetActive")).toBool())
        announce(true);
}

Task<> ScreenLock::followSession() {
    QDBusConnection bus = QDBusConnection::systemBus();
    const QString logind = "org.freedesktop.login1", interface = logind + ".Session";
    bus.connect(logind, "/org/freedesktop/login1", logind + ".Manager", "PrepareForSleep", this,
                SLOT(takeSleep(bool)));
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
    // Signals tell only of changes, so a session that is already locked has to be read once.
    const auto properties = co_await DBus::properties({bus, logind, path, interface}, 5s);
    if (properties && properties->value("LockedHint").toBool())
        takeProperties(interface, *properties);
}

void ScreenLock::takeSleep(bool begins) {
    if (!begins)
        Q_EMIT woke();
}

void ScreenLock::takeProperties(const QString &, const QVariantMap &properties) {
    // The signal names just what has changed. Without this check, news of another property would
    // read as a false hint and could unlock.
    if (!properties.contains("LockedHint"))
        return;
    isHinted_ = properties["LockedHint"].toBool();
    announce(isHinted_);
}

void ScreenLock::lock() {
    // Locked with no poll running means that the lock was already borne out, and a new poll could
    // only undo it.
    const bool isConfirmed = isLocked_ && !watchingLocker_.isRunning();
    setLocked(true);
    if (!isConfirmed && X11::connection() && !DesktopLimits::isWayland())
        watchingLocker_.start(watchLocker());
}

/// Logind's "Lock" only asks for a lock. There may be no locker, and a plain one tells neither of
/// its start nor of its end; but every one holds the keyboard. Some are slow to come.
Task<> ScreenLock::watchLocker() {
    const milliseconds latestStart = clock_.uptime() + 30s;
    co_await clock_.pause(2s);
    // With a locker that grabs the keyboard after 10 s, the answer is true at once, false after
    // about 3 s and true again after 10 s. Past 30 s the poll lasts only as long as the lock.
    while (isLocked_ || clock_.uptime() < latestStart) {
        co_await clock_.pause(1s);
        setLocked(X11::isKeyboardGrabbed());
    }
}

void ScreenLock::announce(bool isLocked) {
    // Stopped first, or the poll's next look at the keyboard would overrule this. A saver's false
    // doesn't unlock while logind's hint still says locked.
    watchingLocker_.stop();
    setLocked(isLocked || isHinted_);
}

void ScreenLock::setLocked(bool isLocked) {
    if (std::exchange(isLocked_, isLocked) != isLocked)
        Q_EMIT changed(isLocked);
}

} // namespace vebo
