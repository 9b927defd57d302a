/*
 * Answers in place of any provider, in the manner that manner() picks for the request. answer()
 * splits the host off the path, keeps the request, tells onRequest, and then refuses, redirects,
 * gives a list or hands over to stream(). That turns the manner's words into server-sent events,
 * which a timer writes one piece at a time; the last word decides how the answer ends.
 */
#include "testing/fake_provider.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTimer>

namespace vebo {

namespace {

/// What can be sent as it stands, piece by piece.
using Pieces = QList<QByteArray>;

QByteArray event(const QJsonObject &json) {
    return "data: " + QJsonDocument(json).toJson(QJsonDocument::Compact) + "\n\n";
}

QByteArray delta(const QString &text) {
    return event({{"choices", QJsonArray{QJsonObject{{"delta", QJsonObject{{"content", text}}}}}}});
}

// Cuts after every three bytes, with no regard for characters. In the event for "Perché no?" the
// text begins at byte 39, so the cut at 45 falls between the two bytes of "é".
Pieces inBytes(const QByteArray &bytes) {
    Pieces pieces;
    for (qsizetype start = 0; start < bytes.size(); start += 3)
        pieces.append(bytes.mid(start, 3));
    return pieces;
}

} // namespace

FakeProvider::FakeProvider()
    : server_(std::bind_front(&FakeProvider::answer, this)) {}

QString FakeProvider::manner(const Request &request) {
    // "/openai/v1/models" at api.groq.com gives "api.groq.com/models", which is looked up before
    // the host alone and "*".
    const QString exact = request.host + request.path.sliced(request.path.lastIndexOf('/'));
    for (const QString &key : {exact, request.host, QString("*")}) {
        // The lookup adds an empty list for an unknown key, which then counts as having no manner.
        QStringList &manners = manners_[key];
        const bool isForNext = key == "*" && request.head.startsWith("GET"); // it comes at any time
        if (!manners.isEmpty())
            return manners.size() > 1 && !isForNext ? manners.takeFirst() : manners.first();
    }
    return "answer";
}

void FakeProvider::answer(const QByteArray &bytes, QTcpSocket &connection) {
    const qsizetype end = bytes.indexOf("\r\n\r\n");
    const QString path = QString::fromUtf8(bytes.split(' ').value(1));
    // The path needs a slash after the host: "/api.groq.com/v1/models" has it at 13 and splits
    // into "api.groq.com" and "/v1/models".
    const qsizetype hostEnd = path.indexOf('/', 1);
    requests.append({path.sliced(1, hostEnd - 1), path.sliced(hostEnd), bytes.first(end),
                     bytes.sliced(end + 4)});
    const Request &request = requests.last();
    const QString manner = this->manner(request);
    if (onRequest)
        onRequest(request, manner);

    const QStringList words = manner.split(':');
    if (const int status = words[0].toInt()) {
        // "429:5" puts "Retry-After: 5" behind the status, where HttpServer::send() lets further
        // headers follow.
        const QByteArray wait =
            words.size() > 1 ? "\r\nRetry-After: " + words[1].toUtf8() : QByteArray();
        HttpServer::send(
            connection,
            QJsonDocument(QJsonObject{{"error", QJsonObject{{"message", refusal}}}}).toJson(),
            QByteArray::number(status) + " No" + wait);
    } else if (manner == "redirect") {
        HttpServer::send(connection, {}, "307 Elsewhere\r\nLocation: http://127.0.0.2:9/elsewhere");
    } else if (!bytes.startsWith("GET")) {
        stream(manner, connection);
    } else if (path.endsWith("/accounts")) {
        HttpServer::send(connection, R"({"result": [{"id": "0123456789abcdef0123456789abcdef"}]})");
    } else {
        QJsonArray list;
        for (const QString &model : models)
            list.append(QJsonObject{{"id", model}});
        HttpServer::send(connection, QJsonDocument(QJsonObject{{"data", list}}).toJson());
    }
}

void FakeProvider::stream(const QString &manner, QTcpSocket &connection) {
    // Built for each answer, so that the present firstSentence and rest count. The pieces of
    // "code" and "actions" break a fence and a JSON object in the middle, so a reader has to join
    // them first.
    const QMap<QString, Pieces> words{
        {"text", {delta(firstSentence)}},
        {"half", {delta(firstSentence.left(firstSentence.size() / 2))}},
        {"rest", {delta(rest)}},
        {"usage",
         {event({{"choices", QJsonArray()},
                 {"usage", QJsonObject{{"prompt_tokens", 100}, {"completion_tokens", 10}}}})}},
        {"done", {"data: [DONE]\n\n"}},
        {"bytes", inBytes(delta(rest))},
        {"code", {delta("``"), delta("`sh\nrm x\n`"), delta("``\n")}},
        {"actions",
         {delta(" {"), delta("\"actions\": [{\"tool\": \"open_app\", \"args\": "),
          delta("{\"name\": \"Notes\"}}]}")}},
        {"number",
         {R"(data: {"choices": [{"delta": {"content": 753}}]})"
          "\n\n"}},
        {"length", {event({{"choices", QJsonArray{QJsonObject{{"finish_reason", "length"}}}}})}},
        {"error", {event({{"error", QJsonObject{{"message", "overloaded"}}}})}},
    };

    Pieces pieces;
    QString end;
    for (const QString &word :
         manner == "answer" ? QStringList{"text", "rest", "usage"} : manner.split('+')) {
        // "cut", "stall" and "close" have no entry and add nothing here; they matter only as the
        // last word.
        pieces += words.value(word);
        end = word;
    }

    if (end != "cut" && end != "stall" && end != "close")
        pieces += words["done"];

    // One after the other, so that each arrives by itself.
    auto *timer = new QTimer(&connection);
    // The closure uses up its own copy of the pieces. With the socket as parent and context, the
    // timer can't outlive it.
    timer->callOnTimeout(&connection, [this, timer, &connection, pieces, end]() mutable {
        if (!pieces.isEmpty()) {
            const QByteArray piece = pieces.takeFirst();
            connection.write(QByteArray::number(piece.size(), 16) + "\r\n" + piece + "\r\n");
            connection.flush();
            return;
        }
        // Stops first, so that the end comes once. "cut" closes without the last chunk, "stall"
        // leaves the connection open and quiet, and "close" sends the last chunk but no [DONE].
        timer->stop();
        if (end == "cut")
            connection.disconnectFromHost();
        else if (end != "stall")
            connection.write("0\r\n\r\n");
        else if (onStall)
            onStall();
    });
    connection.write("HTTP/1.1 200 OK\r\nContent-Type: text/event-stream\r\n"
                     "Transfer-Encoding: chunked\r\n\r\n");
    timer->start(1);
}

} // namespace vebo
