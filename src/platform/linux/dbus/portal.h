#pragma once

#include "platform/linux/dbus/dbus.h"

/// The desktop's portals, through which a program asks for what Wayland doesn't let it take.
namespace vebo::Portal {

/// `object("Screenshot")`
DBus::Object object(const QString &portal);

/// The results of a request, for which the desktop may ask the user first. Dropping the task
/// withdraws it. Error::Code::refused: the user or the desktop said no.
Task<Result<QVariantMap>> request(QString portal, QString method, QVariantList arguments,
                                  QVariantMap options = {});

} // namespace vebo::Portal
