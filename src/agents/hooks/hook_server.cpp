/*
 * Listens on a local socket and turns each connection into a `HookConnection` that is a child of
 * the server. `start` prepares the folder before it listens, `accept` wires up new connections,
 * and `respond` decides by path, token and headers whether a request is refused, answered at once
 * with nothing, or given to the handler.
 */
#include "agents/hooks/hook_server.h"

#include <unistd.h>

#include <QDir>
#include <QLocalSocket>
#include <QLoggingCategory>
#include <QStandardPaths>

#include "base/vebo_files.h"

namespace vebo {

namespace {

Q_LOGGING_CATEGORY(hooksLog, "vebo.hooks")

constexpr qsizetype maxConnections = 16;
// In bytes: the address of a Unix socket has a small fixed space for its path.
constexpr qsizetype longestSocketPath = 99;

// `mkpath` also succeeds for a folder that exists already, hence the check of its owner.
bool prepareFolder(const QString &folder) {
    return QDir().mkpath(folder) && QFileInfo(folder).ownerId() == getuid() &&
           QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
}

} // namespace

HookServer::HookServer(Clock &clock, QString token, QString socketPath, Handler handler)
    : clock_(clock)
    , token_(std::move(token))
    , socketPath_(std::move(socketPath))
    , handler_(std::move(handler)) {
    connect(&listener_, &QLocalServer::newConnection, this, &HookServer::accept);
}

QString HookServer::defaultSocketPath() {
    const QString path = VeboFiles::path("hooks/vebo.sock");
    // Measured in UTF-8, where an accented letter in the path takes two bytes or more.
    return path.toUtf8().size() <= longestSocketPath ? path : runtimePath("vebo-hooks.sock");
}

QString HookServer::runtimePath(const QString &name) {
    const QString runtime = QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation);
    return runtime.isEmpty() ? VeboFiles::path("hooks/" + name) : runtime + "/vebo/" + name;
}

bool HookServer::start() {
    if (!prepareFolder(QFileInfo(socketPath_).path())) {
        qCWarning(hooksLog) << "can't prepare a private folder for" << socketPath_;
        return false;
    }
    // A file left at this path would make `listen` fail.
    QFile::remove(socketPath_); // of a Vebo that was killed
    if (!listener_.listen(socketPath_)) {
        qCWarning(hooksLog) << "listener failed:" << listener_.errorString();
        return false;
    }
    return QFile::setPermissions(socketPath_, QFile::ReadOwner | QFile::WriteOwner);
}

void HookServer::accept() {
    // One signal may stand for several waiting connections, so the queue is emptied.
    while (QLocalSocket *socket = listener_.nextPendingConnection()) {
        // Counted before the new one is added: with 16 open, the next is aborted. Closed ones that
        // still await deletion don't count.
        const auto open =
            std::ranges::count_if(findChildren<HookConnection *>(), &HookConnection::isOpen);
        auto *hook = new HookConnection(socket, clock_, this);
        connect(hook, &HookConnection::received, this,
                [this, hook](const HookConnection::Request &request) { respond(request, *hook); });
        if (open >= maxConnections)
            socket->abort();
    }
}

void HookServer::respond(const HookConnection::Request &request, HookConnection &hook) const {
    // "/vebo/<token>/Stop" gives three parts. The last is not compared, since the kind of event
    // comes from the body.
    const QStringList route = QString::fromUtf8(request.path).split('/', Qt::SkipEmptyParts);
    const bool isForUs =
        request.method == "POST" && route.size() == 3 && route[0] == "vebo" && route[1] == token_;
    const auto event = isForUs ? HookProtocol::parse(request.body) : std::nullopt;
    if (!event)
        hook.refuse();
    else if (!request.headers.value("x-vebo-job").isEmpty())
        hook.answer();
    else
        handler_(*event, hook);
}

} // namespace vebo
