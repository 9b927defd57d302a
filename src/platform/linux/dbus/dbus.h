#pragma once

#include <QDBusConnection>
#include <QVariant>

#include "base/clock.h"
#include "base/error.h"

/// Asks other programs over D-Bus without waiting on the main thread.
namespace vebo::DBus {

/// Something that a program offers there.
struct Object {
    QDBusConnection bus;
    QString service;
    QString path;
    QString interface;
};

/// Of a service whose path and interface follow from its name: "org.freedesktop.NetworkManager".
Object named(const QDBusConnection &bus, const QString &name);
/// The bus of the session itself, which knows who is there.
Object sessionBus();

/// The answer's values. Error::Code::notFound: nobody offers that.
Task<Result<QVariantList>> call(Object object, QString method, QVariantList arguments = {},
                                milliseconds limit = 5s);
/// The first of them; an invalid one when there is none.
Task<QVariant> ask(Object object, QString method, QVariantList arguments = {});
/// For what nobody waits for.
void send(const Object &object, const QString &method, const QVariantList &arguments = {});

/// All that the object tells of itself.
Task<Result<QVariantMap>> properties(Object object, milliseconds limit = 1s);
Task<Result<>> setProperty(Object object, QString name, QVariant value);

} // namespace vebo::DBus
