/*
 * Reads one HTTP request from a local socket, hands it on as a signal and later writes the single
 * response. `state_` moves from reading to waiting to answered and never back. `read` collects
 * bytes until `parse` finds a whole request, and `respond` acts only while one is waiting. Closing
 * the socket, from either end, leads to the object's deletion.
 */
#include "agents/hooks/hook_connection.h"

#include <QLocalSocket>

namespace vebo {

namespace {

constexpr qsizetype largestRequest = 1'000'000;
constexpr milliseconds requestDeadline = 10s;

/// Nothing while it is incomplete, and for what is no request.
std::optional<HookConnection::Request> parse(const QByteArray &bytes) {
    const qsizetype headEnd = bytes.indexOf("\r\n\r\n");
    if (headEnd < 0)
        return std::nullopt;
    QList<QByteArray> lines = bytes.first(headEnd).split('\n');
    const QList<QByteArray> words = lines.takeFirst().simplified().split(' ');
    if (words.size() < 2)
        return std::nullopt;

    HookConnection::Request request{.method = words[0], .path = words[1]};
    for (const QByteArray &line : lines)
        if (const qsizetype colon = line.indexOf(':'); colon >= 0)
            request.headers[line.first(colon).toLower()] = line.sliced(colon + 1).trimmed();

    // Without the header the default "0" is parsed, so the request is complete with an empty body.
    bool isNumber = false;
    const qsizetype length = request.headers.value("content-length", "0").toLongLong(&isNumber);
    const qsizetype start = headEnd + 4;
    // A body still on its way fails here too, and `read` tries again with more bytes. Bytes after
    // the declared length are ignored.
    if (!isNumber || length < 0 || length > std::min(largestRequest, bytes.size() - start))
        return std::nullopt;
    request.body = bytes.sliced(start, length);
    return request;
}

} // namespace

HookConnection::HookConnection(QLocalSocket *socket, Clock &clock, QObject *parent)
    : QObject(parent)
    , socket_(socket)
    , deadline_(clock.after(requestDeadline, [socket] { socket->abort(); })) {
    socket->setParent(this);
    connect(socket, &QLocalSocket::readyRead, this, &HookConnection::read);
    connect(socket, &QLocalSocket::disconnected, this, [this] {
        deleteLater();
        // After a normal response the state is already answered, so only a hook that leaves while
        // waiting is reported.
        if (std::exchange(state_, State::answered) == State::waiting)
            Q_EMIT abandoned();
    });
}

bool HookConnection::isOpen() const {
    return socket_->state() == QLocalSocket::ConnectedState;
}

void HookConnection::read() {
    const QByteArray more = socket_->readAll();
    if (state_ != State::reading)
        return;
    bytes_ += more;
    if (const auto request = parse(bytes_)) {
        // The state must change before the signal: a receiver may answer at once, and `respond`
        // writes nothing unless the state is waiting.
        state_ = State::waiting;
        // The ten seconds cover only the arrival of the request, not the wait for an answer.
        deadline_.reset();
        bytes_.clear();
        Q_EMIT received(*request);
    } else if (bytes_.size() > largestRequest) {
        socket_->abort();
    }
}

void HookConnection::answer(const QByteArray &body) {
    respond("200 OK", body);
}

void HookConnection::refuse() {
    respond("404 Not Found", {});
}

void HookConnection::respond(const QByteArray &status, const QByteArray &body) {
    // A second answer, or one after the hook has gone, writes nothing.
    if (std::exchange(state_, State::answered) != State::waiting)
        return;
    socket_->write("HTTP/1.1 " + status + "\r\nContent-Type: application/json\r\nContent-Length: " +
                   QByteArray::number(body.size()) + "\r\nConnection: close\r\n\r\n" + body);
    socket_->flush(); // before Vebo draws what has changed
    socket_->disconnectFromServer();
}

} // namespace vebo
