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

/// The answer's values. Error::Code::notFound: nobody offers that.
Task<Result<QVariantList>> call(Object object, QString method, QVariantList arguments = {},
                                milliseconds limit = 5s);

/// All that the object tells of itself.
Task<Result<QVariantMap>> properties(Object object, milliseconds limit = 1s);
Task<Result<>> setProperty(Object object, QString name, QVariant value);

} // namespace vebo::DBus
