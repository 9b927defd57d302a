/*
 * Calls a desktop portal and waits for the result, which comes later as a signal from a request
 * object. In request(), the object's path is worked out and watched first, then the call is made
 * and the signal's values are unpacked.
 */
#include "platform/linux/dbus/portal.h"

#include <QDBusArgument>
#include <QScopeGuard>
#include <QUuid>

#include "platform/linux/dbus/signal_watch.h"

namespace vebo::Portal {

/// Its path is known beforehand, so that the watch stands before an answer can come.
static DBus::Object requestObject(const QString &token) {
    DBus::Object request = object("Request");
    // The connection :1.42 appears in the path as 1_42.
    const QString sender = request.bus.baseService().mid(1).replace('.', '_');
    request.path += "/request/" + sender + '/' + token;
    return request;
}

DBus::Object object(const QString &portal) {
    return {QDBusConnection::sessionBus(), "org.freedesktop.portal.Desktop",
            "/org/freedesktop/portal/desktop", "org.freedesktop.portal." + portal};
}

Task<Result<QVariantMap>> request(QString portal, QString method, QVariantList arguments,
                                  QVariantMap options) {
    const QString token = "vebo" + QUuid::createUuid().toString(QUuid::Id128);
    const DBus::Object pending = requestObject(token);
    const Completion<QVariantList> response;
    const DBus::SignalWatch watch(
        pending, "Response", [response](const QVariantList &values) { response.complete(values); });
    // A failed call or a dropped task closes the request on the way out; once the response is
    // there, nothing is left to close.
    auto withdrawal = qScopeGuard([&pending] { DBus::send(pending, "Close"); });
    // The portal forms the request's path from this token, so it must be the same one as in
    // pending.
    options["handle_token"] = token;
    // The portals may have to be started first.
    CO_TRY(co_await DBus::call(object(portal), method, arguments << options, 30s));
    const QVariantList values = co_await response;
    withdrawal.dismiss();
    if (values.value(0).toUInt() != 0)
        co_return failure(Error::Code::refused, {}, "the portal refuses " + method);
    co_return qdbus_cast<QVariantMap>(values.value(1));
}

} // namespace vebo::Portal
