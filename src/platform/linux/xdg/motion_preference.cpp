/*
 * Holds the last known answer to whether animations are off. It is read once at the start and
 * again when a signal on the session bus may concern it, and changed() is emitted only when the
 * answer differs from the one held.
 */
#include "platform/motion_preference.h"

#include <QDBusConnection>
#include <QDBusMessage>

#include "platform/linux/xdg/desktop_settings.h"

namespace vebo {

// The empty service and path let the signals come from any sender and object.
MotionPreference::MotionPreference() {
    // How the stores of settings announce a change.
    for (const auto &[interface, signal] : {std::pair{"ca.desrt.dconf.Writer", "Notify"},
                                            {"org.xfce.Xfconf", "PropertyChanged"},
                                            {"org.kde.kconfig.notify", "ConfigChanged"}})
        QDBusConnection::sessionBus().connect({}, {}, interface, signal, this,
                                              SLOT(takeNews(QDBusMessage)));
    reading_.start(read());
}

void MotionPreference::takeNews(const QDBusMessage &news) {
    // All programs keep their settings there, and reading one costs a process.
    QString names;
    // A value that is neither text nor a list of texts adds nothing here.
    for (const QVariant &value : news.arguments())
        names += value.toStringList().join(' ');
    // News from /kdeglobals leads to a reading whatever it names; other news must mention
    // animations.
    if (news.path() == "/kdeglobals" || names.contains("animations", Qt::CaseInsensitive))
        reading_.start(read());
}

Task<> MotionPreference::read() {
    // A setting that can't be read counts as animations being on.
    const bool isReduced = (co_await DesktopSettings::reducesMotion()).value_or(false);
    if (std::exchange(isReduced_, isReduced) != isReduced)
        Q_EMIT changed();
}

} // namespace vebo
