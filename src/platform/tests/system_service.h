/*
 * Runs a mocked service on the system bus in a child process, for tests of code that talks to the
 * real one. The constructor returns once the service can be called, and `object` then gives access
 * to its paths and interfaces.
 */
#pragma once

#include <QDBusConnectionInterface>

#include "platform/linux/dbus/dbus.h"
#include "system/process/child_process.h"
#include "testing/run_task.h"

namespace vebo {

/// One of the system's services, played by python3-dbusmock.
class SystemService {
public:
    SystemService(const QString &part, const QString &name)
        : name_(name) {
        EXPECT_TRUE(process_.start({"/usr/bin/python3",
                                    {"-m", "dbusmock", "--template", part},
                                    {},
                                    QProcessEnvironment::systemEnvironment()}));
        const auto bus = QDBusConnection::systemBus();
        // The process has started before Python has registered the name, and a call in between
        // would find nobody.
        EXPECT_TRUE(waitUntil([&] { return bus.interface()->isServiceRegistered(name).value(); }));
    }
    DBus::Object object(const QString &path, const QString &interface) const {
        return {QDBusConnection::systemBus(), name_, path, interface};
    }

private:
    QString name_;
    ChildProcess process_;
};

} // namespace vebo
