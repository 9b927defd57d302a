#include "system/http_client.h"

#include "testing/http_server.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

struct Answer {
    Result<int> status;
    Result<QByteArray> body;
};

Task<Answer> fetch(HttpClient &client, HttpRequest request) {
    HttpReply reply = client.send(request);
    Result<int> status = co_await reply.status();
    co_return Answer{status, co_await reply.readAll()};
}

Answer get(const HttpServer &server, const HttpRequest &request = {}) {
    HttpClient client;
    HttpRequest sent = request;
    sent.url = server.url();
    return runTask(fetch(client, sent));
}

} // namespace

TEST(HttpClient, SendsARequestAndReadsTheAnswer) {
    QByteArray seen;
    const HttpServer server([&](const QByteArray &request, QTcpSocket &connection) {
        seen = request;
        connection.write("HTTP/1.1 429 Slow down\r\nContent-Length: 4\r\n\r\nbusy");
    });
    const Answer answer =
        get(server, {.method = "POST", .headers = {{"X-Key", "k"}}, .body = "{}"});
    EXPECT_EQ(answer.status, 429);
    EXPECT_EQ(answer.body, "busy");
    EXPECT_TRUE(seen.startsWith("POST / HTTP/1.1"));
    EXPECT_TRUE(seen.contains("X-Key: k") && seen.endsWith("{}"));
}

TEST(HttpClient, SaysWhatWentWrong) {
    const HttpServer silent([](const QByteArray &, QTcpSocket &) {});
    EXPECT_EQ(get(silent, {.idleLimit = 50ms}).status.error().code, Error::Code::timedOut);

    const HttpServer breaksOff([](const QByteArray &, QTcpSocket &connection) {
        connection.write("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
        connection.disconnectFromHost();
    });
    const Answer half = get(breaksOff);
    EXPECT_EQ(half.status, 200);
    EXPECT_EQ(half.body.error().code, Error::Code::unavailable);

    HttpServer gone([](const QByteArray &, QTcpSocket &) {});
    const QUrl url = gone.url();
    gone.close();
    HttpClient client;
    EXPECT_EQ(runTask(fetch(client, {.url = url})).status.error().code, Error::Code::unavailable);
}

TEST(HttpClient, TakesNoKeyToAnotherHost) {
    bool reached = false;
    const HttpServer other([&](const QByteArray &, QTcpSocket &connection) {
        reached = true;
        connection.write("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
    });
    const HttpServer server([&](const QByteArray &request, QTcpSocket &connection) {
        connection.write(request.startsWith("GET /here ")
                             ? "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok"
                             : "HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: " +
                                   (request.startsWith("GET /away ") ? other.url().toEncoded()
                                                                     : QByteArray("/here")) +
                                   "\r\n\r\n");
    });
    HttpClient client;
    EXPECT_EQ(runTask(fetch(client, {.url = server.url("/away")})).status.error().code,
              Error::Code::refused);
    EXPECT_FALSE(reached);
    const Answer same = runTask(fetch(client, {.url = server.url("/there")}));
    EXPECT_EQ(same.status, 200);
    EXPECT_EQ(same.body, "ok");
}

TEST(HttpClient, ReadsAnEventStreamWhileItArrives) {
    QTcpSocket *open = nullptr;
    const HttpServer server([&](const QByteArray &, QTcpSocket &connection) {
        open = &connection;
        connection.write("HTTP/1.1 200 OK\r\nContent-Type: text/event-stream\r\n\r\n"
                         ": hello\r\n\r\ndata: perch\xc3");
    });
    HttpClient client;
    HttpReply reply = client.send({.url = server.url()});
    const auto next = [&] { return runTask(readEvent(reply)).value(); };
    ASSERT_TRUE(waitUntil([&] { return open; }));
    open->write("\xa9\n\nevent: end\ndata:a\ndata: b\n\n");
    EXPECT_EQ(next(), (ServerEvent{"", "perch\xc3\xa9"}));
    EXPECT_EQ(next(), (ServerEvent{"end", "a\nb"}));
    open->write("data: [DONE]");
    open->disconnectFromHost();
    EXPECT_EQ(next(), (ServerEvent{"", "[DONE]"}));
    EXPECT_EQ(next(), std::nullopt);
}

TEST(HttpClient, EndsTheRequestWithItsReply) {
    bool ended = false;
    const HttpServer server([&](const QByteArray &, QTcpSocket &connection) {
        QObject::connect(&connection, &QTcpSocket::disconnected, [&] { ended = true; });
        connection.write("HTTP/1.1 200 OK\r\n\r\nfirst\n");
    });
    HttpClient client;
    {
        HttpReply reply = client.send({.url = server.url()});
        EXPECT_EQ(runTask(reply.readLine()).value(), "first");
    }
    EXPECT_TRUE(waitUntil([&] { return ended; }));
}
