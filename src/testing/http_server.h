#pragma once

#include <functional>

#include <QTcpServer>
#include <QTcpSocket>
#include <QUrl>

namespace vebo {

/// A server on the loopback address for tests: hands over each whole request and the connection to
/// answer on. What it writes is sent as it stands.
class HttpServer : public QTcpServer {
public:
    using Answer = std::function<void(const QByteArray &request, QTcpSocket &connection)>;

    explicit HttpServer(Answer answer, quint16 port = 0)
        : answer_(std::move(answer)) {
        listen(QHostAddress::LocalHost, port);
        connect(this, &QTcpServer::newConnection, this, [this] {
            while (QTcpSocket *connection = nextPendingConnection())
                connect(connection, &QTcpSocket::readyRead, connection,
                        [this, connection] { read(*connection); });
        });
    }

    QUrl url(const QString &path = "/") const {
        return QUrl(QString("http://127.0.0.1:%1%2").arg(serverPort()).arg(path));
    }

    /// Answers with a whole page. Further headers may follow the status.
    static void send(QTcpSocket &connection, const QByteArray &body,
                     const QByteArray &status = "200 OK") {
        connection.write("HTTP/1.1 " + status + "\r\nContent-Length: " +
                         QByteArray::number(body.size()) + "\r\n\r\n" + body);
    }

private:
    void read(QTcpSocket &connection) {
        const QByteArray received = connection.peek(connection.bytesAvailable());
        const qsizetype headEnd = received.indexOf("\r\n\r\n");
        if (headEnd < 0)
            return;
        const QByteArray head = received.first(headEnd).toLower();
        const qsizetype length = head.indexOf("content-length:");
        const qsizetype body =
            length < 0 ? 0 : head.sliced(length + 15).split('\r').first().trimmed().toLongLong();
        if (received.size() >= headEnd + 4 + body)
            answer_(connection.read(headEnd + 4 + body), connection);
    }

    Answer answer_;
};

} // namespace vebo
