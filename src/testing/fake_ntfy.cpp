/*
 * Answers requests as an ntfy server would and lets a test publish by hand. Requests reach
 * answer(), which refuses them, opens a stream, or publishes through post(); post() and
 * keepAlive() walk the kept streams and write through send(). Streams that have ended stay in the
 * list and are passed over, so whether one is open is decided anew at each use.
 */
#include "testing/fake_ntfy.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace vebo {

namespace {

// The length of 3 is that of the fixed body, so the two change together. The socket closes once
// the written bytes are out.
void respond(QTcpSocket &connection, int status) {
    connection.write("HTTP/1.1 " + QByteArray::number(status) +
                     " -\r\nContent-Length: 3\r\nConnection: close\r\n\r\n{}\n");
    connection.disconnectFromHost();
}

bool isOpen(const QTcpSocket *connection) {
    return connection && connection->state() == QTcpSocket::ConnectedState;
}

} // namespace

FakeNtfy::FakeNtfy()
    : server_(std::bind_front(&FakeNtfy::answer, this)) {}

void FakeNtfy::answer(const QByteArray &request, QTcpSocket &connection) {
    const QString path = QString::fromUtf8(request.split(' ').value(1));
    const QString topic = path.section('/', 1, 1);
    const QByteArray body = request.sliced(request.indexOf("\r\n\r\n") + 4);
    const bool wantsStream = request.startsWith("GET") && path.endsWith("/json");
    // Counts refused openings too, since it comes before the look at the status.
    openings += wantsStream;
    if (status != 200) {
        ++refused;
        return respond(connection, status);
    }

    if (wantsStream) {
        connection.write("HTTP/1.1 200 OK\r\nContent-Type: application/x-ndjson\r\n\r\n");
        streams_.append({topic, &connection});
        return send(streams_.last(), {{"event", "open"}});
    }
    if (!topic.isEmpty()) {
        post(topic, QString::fromUtf8(body));
        return respond(connection, 200);
    }
    const QJsonObject json = QJsonDocument::fromJson(body).object();
    if (json["topic"].toString().isEmpty())
        return respond(connection, 400);
    published.append(json);
    post(json["topic"].toString(), json["message"].toString());
    respond(connection, 200);
}

void FakeNtfy::send(const Stream &stream, QJsonObject line) const {
    line["topic"] = stream.topic;
    if (!isSilent && isOpen(stream.connection))
        stream.connection->write(QJsonDocument(line).toJson(QJsonDocument::Compact) + '\n');
}

int FakeNtfy::openStreams() const {
    return int(std::ranges::count_if(streams_, isOpen, &Stream::connection));
}

void FakeNtfy::post(const QString &topic, const QString &message) {
    for (const Stream &stream : streams_)
        if (stream.topic == topic)
            send(stream, {{"event", "message"}, {"message", message}});
}

void FakeNtfy::keepAlive() {
    for (const Stream &stream : streams_)
        send(stream, {{"event", "keepalive"}});
}

bool FakeNtfy::press(const QJsonObject &notification, const QString &label) {
    for (const QJsonValue button : notification["actions"].toArray()) {
        // The slash keeps a longer port from matching: an address with port 4000 is not the start
        // of one with 40001.
        if (button["label"] != label || !button["url"].toString().startsWith(address() + '/'))
            continue;
        // The path "/alerts" gives the topic "alerts". It goes straight to post(), so neither
        // status nor published plays a part.
        post(QUrl(button["url"].toString()).path().sliced(1), button["body"].toString());
        return true;
    }
    return false;
}

} // namespace vebo
