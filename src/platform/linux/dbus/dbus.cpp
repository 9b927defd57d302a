#include "platform/linux/dbus/dbus.h"

#include <QDBusArgument>
#include <QDBusPendingCallWatcher>
#include <QDBusVariant>

namespace vebo::DBus {

static Error::Code code(QDBusError::ErrorType type) {
    switch (type) {
    case QDBusError::NoReply:
    case QDBusError::Timeout:
    case QDBusError::TimedOut:
        return Error::Code::timedOut;
    case QDBusError::AccessDenied:
        return Error::Code::refused;
    case QDBusError::ServiceUnknown:
    case QDBusError::NoServer:
    case QDBusError::Disconnected:
    case QDBusError::UnknownObject:
    case QDBusError::UnknownInterface:
    case QDBusError::UnknownMethod:
    case QDBusError::UnknownProperty:
        return Error::Code::notFound;
    default:
        return Error::Code::unavailable;
    }
}

static Object propertiesOf(Object object) {
    object.interface = "org.freedesktop.DBus.Properties";
    return object;
}

static QDBusMessage messageTo(const Object &object, const QString &method,
                              const QVariantList &arguments) {
    QDBusMessage message =
        QDBusMessage::createMethodCall(object.service, object.path, object.interface, method);
    message.setArguments(arguments);
    return message;
}

Object named(const QDBusConnection &bus, const QString &name) {
    return {bus, name, '/' + QString(name).replace('.', '/'), name};
}

Object sessionBus() {
    return named(QDBusConnection::sessionBus(), "org.freedesktop.DBus");
}

Task<Result<QVariantList>> call(Object object, QString method, QVariantList arguments,
                                milliseconds limit) {
    const QDBusPendingCallWatcher answer(
        object.bus.asyncCall(messageTo(object, method, arguments), int(limit.count())));
    const Completion<> finished;
    QObject::connect(&answer, &QDBusPendingCallWatcher::finished, &answer,
                     [finished] { finished.complete(); });
    co_await finished;
    if (answer.isError()) {
        const QDBusError error = answer.error();
        co_return failure(code(error.type()), {}, error.name() + ": " + error.message());
    }
    co_return answer.reply().arguments();
}

Task<QVariant> ask(Object object, QString method, QVariantList arguments) {
    const auto answer = co_await call(object, method, arguments);
    co_return answer ? answer->value(0) : QVariant();
}

void send(const Object &object, const QString &method, const QVariantList &arguments) {
    object.bus.send(messageTo(object, method, arguments));
}

Task<Result<QVariantMap>> properties(Object object, milliseconds limit) {
    const QVariantList answer =
        CO_TRY(co_await call(propertiesOf(object), "GetAll", {object.interface}, limit));
    co_return qdbus_cast<QVariantMap>(answer.value(0));
}

Task<Result<>> setProperty(Object object, QString name, QVariant value) {
    const QVariant boxed = QVariant::fromValue(QDBusVariant(value));
    CO_TRY(co_await call(propertiesOf(object), "Set", {object.interface, name, boxed}));
    co_return Result<>();
}

} // namespace vebo::DBus
