#pragma once

#include <QLocalServer>

#include "agents/hooks/hook_connection.h"
#include "agents/hooks/hook_protocol.h"

namespace vebo {

/// The socket to which the hooks of `claude` post their events. It lies in a folder that only the
/// user can enter. Destroying the server closes all its connections.
class HookServer : public QObject {
public:
    /// Gets the events of all agents but those that Vebo has started, and must answer each.
    using Handler = std::function<void(const HookEvent &event, HookConnection &hook)>;

    HookServer(Clock &clock, QString token, QString socketPath, Handler handler);

    /// False when it can't listen.
    [[nodiscard]] bool start();
    const QString &socketPath() const { return socketPath_; }

    static QString defaultSocketPath();
    /// A short path in a folder of Vebo's own, which lasts until the user logs out.
    static QString runtimePath(const QString &name);

private:
    void accept();
    void respond(const HookConnection::Request &request, HookConnection &hook) const;

    Clock &clock_;
    QString token_;
    QString socketPath_;
    Handler handler_;
    QLocalServer listener_;
};

} // namespace vebo
