#pragma once

#include <QJsonObject>
#include <QPointer>

#include "testing/http_server.h"

namespace vebo {

/// Plays an ntfy server. It takes JSON at "/" and plain text at "/TOPIC", and passes both on to
/// those who read "/TOPIC/json" at that moment: nothing is replayed.
class FakeNtfy {
public:
    FakeNtfy();

    QString address() const { return server_.url("").toString(); }

    int status = 200;      ///< with any other, it refuses all requests
    bool isSilent = false; ///< its streams stay open and carry nothing

    QList<QJsonObject> published; ///< what has come as JSON
    int refused = 0;              ///< how much has come while it refused all
    int openings = 0;             ///< how often a stream was asked for

    int openStreams() const;
    void post(const QString &topic, const QString &message);
    void keepAlive();
    /// Plays the phone; false when the notification has no such button.
    bool press(const QJsonObject &notification, const QString &label);

private:
    struct Stream {
        QString topic;
        QPointer<QTcpSocket> connection;
    };

    void answer(const QByteArray &request, QTcpSocket &connection);
    void send(const Stream &stream, QJsonObject line) const;

    QList<Stream> streams_;
    HttpServer server_;
};

} // namespace vebo
