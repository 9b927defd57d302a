#include "platform/linux/dbus/klipper.h"

#include <QDBusMessage>

#include "platform/linux/dbus/dbus.h"

namespace vebo::Klipper {

namespace {

DBus::Object klipper() {
    return {QDBusConnection::sessionBus(), "org.kde.klipper", "/klipper",
            "org.kde.klipper.klipper"};
}

Task<> look(Clock &clock, std::function<void()> copied) {
    size_t known = qHash(co_await text());
    while (true) {
        co_await clock.pause(400ms);
        const QString now = co_await text();
        if (!now.isEmpty() && std::exchange(known, qHash(now)) != qHash(now))
            copied();
    }
}

} // namespace

Task<QString> text() {
    const auto answer = co_await DBus::call(klipper(), "getClipboardContents");
    co_return answer ? answer->value(0).toString() : QString();
}

void setText(const QString &text) {
    const DBus::Object to = klipper();
    to.bus.send(
        QDBusMessage::createMethodCall(to.service, to.path, to.interface, "setClipboardContents")
        << text);
}

CopyWatch::CopyWatch(Clock &clock, std::function<void()> copied)
    : looking_(look(clock, std::move(copied))) {}

} // namespace vebo::Klipper
