/*
 * Turns one D-Bus signal into a call of a function with the signal's arguments. The connection is
 * tied to this QObject, so Qt drops it when the object is destroyed and the function isn't called
 * after that.
 */
#pragma once

#include <functional>

#include <QDBusMessage>

#include "platform/linux/dbus/dbus.h"

namespace vebo::DBus {

/// Tells, while it exists, of one signal of an object.
class SignalWatch : public QObject {
    Q_OBJECT

public:
    SignalWatch(Object object, const QString &signal,
                std::function<void(const QVariantList &)> call)
        : call_(std::move(call)) {
        object.bus.connect(object.service, object.path, object.interface, signal, this,
                           SLOT(receive(QDBusMessage)));
    }

private:
    Q_SLOT void receive(const QDBusMessage &message) { call_(message.arguments()); }

    std::function<void(const QVariantList &)> call_;
};

} // namespace vebo::DBus
