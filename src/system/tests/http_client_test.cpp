#include "system/http/http_client.h"

#include <QNetworkProxy>
#include <QScopeGuard>

#include "system/process/child_process.h"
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
        HttpServer::send(connection, "busy", "429 Slow down");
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

    for (const char *half :
         {"Content-Length: 100\r\n\r\nhalf", "Transfer-Encoding: chunked\r\n\r\n4\r\nhalf\r\n"}) {
        const HttpServer breaksOff([half](const QByteArray &, QTcpSocket &connection) {
            connection.write(QByteArray("HTTP/1.1 200 OK\r\n") + half);
            connection.disconnectFromHost();
        });
        const Answer answer = get(breaksOff);
        EXPECT_EQ(answer.status, 200) << half;
        ASSERT_FALSE(answer.body) << half;
        EXPECT_EQ(answer.body.error().code, Error::Code::unavailable);
    }

    HttpServer gone([](const QByteArray &, QTcpSocket &) {});
    const QUrl url = gone.url();
    gone.close();
    HttpClient client;
    EXPECT_EQ(runTask(fetch(client, {.url = url})).status.error().code, Error::Code::unavailable);
}

TEST(HttpClient, SendsNothingButHttp) {
    const HttpServer server([](const QByteArray &, QTcpSocket &) { FAIL(); });
    const Answer smuggled = get(server, {.headers = {{"X-Key", "k\r\nHost: elsewhere"}}});
    EXPECT_EQ(smuggled.status.error().code, Error::Code::invalid);

    HttpClient client;
    const Answer file = runTask(fetch(client, {.url = QUrl("file:///dev/null")}));
    ASSERT_FALSE(file.body);
    EXPECT_EQ(file.body.error().detail, "Unsupported protocol");
}

TEST(HttpClient, WaitsAsLongAsTheAnswerGoesOn) {
    const HttpServer server([](const QByteArray &, QTcpSocket &connection) {
        connection.write("HTTP/1.1 103 Early Hints\r\n\r\n"
                         "HTTP/1.1 200 OK\r\nContent-Length: 60\r\n\r\n");
        auto *timer = new QTimer(&connection);
        timer->callOnTimeout([&connection] { connection.write("."); });
        timer->start(10ms);
    });
    const Answer answer = get(server, {.idleLimit = 400ms});
    EXPECT_EQ(answer.status, 200);
    EXPECT_EQ(answer.body, QByteArray(60, '.'));
}

TEST(HttpClient, KeepsNoEndlessAnswerThatNobodyReads) {
    bool ended = false;
    const HttpServer server([&](const QByteArray &, QTcpSocket &connection) {
        QObject::connect(&connection, &QTcpSocket::disconnected, [&] { ended = true; });
        connection.write("HTTP/1.1 200 OK\r\n\r\n" + QByteArray(80 << 20, 'a'));
    });
    HttpReply reply = HttpClient().send({.url = server.url()});
    EXPECT_TRUE(waitUntil([&] { return ended; }, 150s));
    EXPECT_FALSE(runTask(reply.readAll()));
}

TEST(HttpClient, FollowsRedirectsAsTheirStatusAsks) {
    // The path is the status to redirect with; at the end it says how it was asked.
    const HttpServer server([](const QByteArray &request, QTcpSocket &connection) {
        const QByteArray path = request.split(' ').value(1).sliced(1);
        const QByteArray body = request.split(' ').first() + request.split('\n').last();
        const QByteArray start = path == "end"      ? "200 OK"
                                 : path == "circle" ? "302 Moved\r\nLocation: circle"
                                                    : path + " Moved\r\nLocation: end";
        HttpServer::send(connection, body, start);
    });
    HttpClient client;
    const auto post = [&](const QString &path) {
        return runTask(fetch(client, {.url = server.url(path), .method = "POST", .body = "{}"}));
    };
    EXPECT_EQ(post("/303").body, "GET");
    EXPECT_EQ(post("/307").body, "POST{}");
    EXPECT_EQ(post("/circle").status.error().code, Error::Code::invalid);
}

TEST(HttpClient, GoesThroughTheProxyButNotToThisMachine) {
    const auto saying = [](const QByteArray &name) {
        return [name](const QByteArray &, QTcpSocket &connection) {
            connection.write("HTTP/1.1 200 OK\r\n\r\n" + name);
            connection.disconnectFromHost();
        };
    };
    const HttpServer proxy(saying("proxy"));
    const HttpServer server(saying("server"));
    QNetworkProxy::setApplicationProxy({QNetworkProxy::HttpProxy, "127.0.0.1", proxy.serverPort()});
    qputenv("http_proxy", proxy.url().toEncoded());
    const QScopeGuard restore([] {
        QNetworkProxy::setApplicationProxy(QNetworkProxy::NoProxy);
        qunsetenv("http_proxy");
        qunsetenv("all_proxy");
    });
    HttpClient client;
    EXPECT_EQ(runTask(fetch(client, {.url = QUrl("http://example.invalid/")})).body, "proxy");
    EXPECT_EQ(get(server).body, "server");

    // One that Qt doesn't know of
    QNetworkProxy::setApplicationProxy(QNetworkProxy::NoProxy);
    qunsetenv("http_proxy");
    qputenv("all_proxy", proxy.url().authority().toUtf8());
    EXPECT_EQ(runTask(fetch(client, {.url = QUrl("http://example.invalid/")})).body, "proxy");
    EXPECT_EQ(get(server).body, "server");
}

TEST(HttpClient, TakesNoKeyToAnotherHost) {
    bool reached = false;
    const HttpServer other([&](const QByteArray &, QTcpSocket &connection) {
        reached = true;
        HttpServer::send(connection, {});
    });
    const HttpServer server([&](const QByteArray &request, QTcpSocket &connection) {
        if (request.startsWith("GET /here "))
            return HttpServer::send(connection, "ok");
        const bool isAway = request.startsWith("GET /away ");
        HttpServer::send(connection, {},
                         "302 Found\r\nLocation: " +
                             (isAway ? other.url().toEncoded() : QByteArray("/here")));
    });
    HttpClient client;
    EXPECT_EQ(runTask(fetch(client, {.url = server.url("/away")})).status.error().code,
              Error::Code::refused);
    EXPECT_FALSE(reached);
    const Answer same = runTask(fetch(client, {.url = server.url("/there")}));
    EXPECT_EQ(same.status, 200);
    EXPECT_EQ(same.body, "ok");
}

TEST(HttpClient, ReadsLinesWhileTheyArrive) {
    QTcpSocket *open = nullptr;
    const HttpServer server([&](const QByteArray &, QTcpSocket &connection) {
        open = &connection;
        connection.write("HTTP/1.1 200 OK\r\nContent-Type: text/event-stream\r\n\r\n"
                         ": hello\r\ndata: perch\xc3");
    });
    HttpClient client;
    HttpReply reply = client.send({.url = server.url()});
    const auto next = [&] { return runTask(reply.readLine()).value(); };
    ASSERT_TRUE(waitUntil([&] { return open; }));
    open->write("\xa9\n");
    EXPECT_EQ(next(), ": hello");
    EXPECT_EQ(next(), "data: perch\xc3\xa9");
    open->write("data: [DONE]");
    open->disconnectFromHost();
    EXPECT_EQ(next(), "data: [DONE]");
    EXPECT_EQ(next(), std::nullopt);
}

TEST(HttpClient, EndsTheRequestWithItsReply) {
    bool ended = false;
    const HttpServer server([&](const QByteArray &, QTcpSocket &connection) {
        QObject::connect(&connection, &QTcpSocket::disconnected, [&] { ended = true; });
        connection.write("HTTP/1.1 200 OK\r\n\r\nfirst\n");
    });
    HttpClient client;
    ChildProcess child;
    {
        HttpReply reply = client.send({.url = server.url()});
        EXPECT_EQ(runTask(reply.readLine()).value(), "first");
        // A program that starts meanwhile must not inherit the connection and keep it open.
        ASSERT_TRUE(child.start({.program = "/bin/sleep", .arguments = {"60"}}));
    }
    EXPECT_TRUE(waitUntil([&] { return ended; }));
}
