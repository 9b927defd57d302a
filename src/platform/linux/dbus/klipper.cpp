#include "platform/linux/dbus/klipper.h"

#include "platform/linux/dbus/dbus.h"

namespace vebo::Klipper {

static DBus::Object klipper() {
    return {QDBusConnection::sessionBus(), "org.kde.klipper", "/klipper",
            "org.kde.klipper.klipper"};
}

static Task<> look(Clock &clock, std::function<void()> copied) {
    size_t known = qHash(co_await text());
    while (true) {
        co_await clock.pause(400ms);
        const QString now = co_await text();
        if (!now.isEmpty() && std::exchange(known, qHash(now)) != qHash(now))
            copied();
    }
}

Task<QString> text() {
    co_return (co_await DBus::ask(klipper(), "getClipboardContents")).toString();
}

void setText(const QString &text) {
    DBus::send(klipper(), "setClipboardContents", {text});
}

CopyWatch::CopyWatch(Clock &clock, std::function<void()> copied)
    : looking_(look(clock, std::move(copied))) {}

} // namespace vebo::Klipper
