/*
 * Finds a control by its accessible name and presses it, as assistive programs do over AT-SPI.
 * press() has find() search the tree from the root, and each step is a blocking call() on the
 * accessibility bus, whose address the session bus gives.
 */
#include "testing/screen_reader.h"

#include <QDBusArgument>
#include <QDBusMessage>

namespace vebo {

namespace {

const QString accessible = "org.a11y.atspi.Accessible";

QString busAddress() {
    const auto question = QDBusMessage::createMethodCall("org.a11y.Bus", "/org/a11y/bus",
                                                         "org.a11y.Bus", "GetAddress");
    return QDBusConnection::sessionBus().call(question).arguments().value(0).toString();
}

} // namespace

ScreenReader::ScreenReader()
    : bus_(QDBusConnection::connectToBus(busAddress(), "screen reader")) {}

bool ScreenReader::press(const QString &name) {
    const Item item = find(name, root());
    // Action 0 is the first that the item offers. A failed search or an empty reply gives false.
    return !item.isEmpty() && call(item, "org.a11y.atspi.Action", "DoAction", {0}).toBool();
}

ScreenReader::Item ScreenReader::find(const QString &name, const Item &within) {
    const QVariant own =
        call(within, "org.freedesktop.DBus.Properties", "Get", {accessible, "Name"});
    // The item itself comes before its children, so of several with the same name the first in
    // depth wins.
    if (own.value<QDBusVariant>().variant() == name)
        return within;
    const QVariant answer = call(within, accessible, "GetChildren");
    if (!answer.canConvert<QDBusArgument>())
        return {};
    // Each child names its program too, since the tree spans several programs on the bus.
    QList<std::pair<QString, QDBusObjectPath>> children;
    answer.value<QDBusArgument>() >> children;
    for (const auto &[program, path] : children)
        if (const Item found = find(name, {program, path.path()}); !found.isEmpty())
            return found;
    return {};
}

QVariant ScreenReader::call(const Item &item, const QString &interface, const QString &method,
                            const QVariantList &arguments) {
    QDBusMessage message =
        QDBusMessage::createMethodCall(item.program, item.path, interface, method);
    message.setArguments(arguments);
    return bus_.call(message).arguments().value(0);
}

} // namespace vebo
