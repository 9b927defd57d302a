/*
 * Talks to a running HookServer over its local socket in raw HTTP. A request that passes the
 * checks reaches the handler as an event together with its connection, and the handler may answer
 * at once or later. The fixture records the messages and the last connection, and a manual clock
 * lets timeouts pass without waiting.
 */
#include "agents/hooks/hook_server.h"

#include <QDir>
#include <QLocalSocket>
#include <QPointer>
#include <QTemporaryDir>

#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

// The number in "message" has the wrong type for a text. The event must still be accepted, with
// its message taken from the last field.
const QByteArray stop = R"({"hook_event_name": "Stop", "session_id": "s", "message": 7,
                            "last_assistant_message": "Done."})";

// The default job header is empty, which counts as no job. Odd capitals in the header names check
// that case doesn't matter there.
QByteArray post(const QByteArray &start = "POST /vebo/secret/Stop", const QByteArray &body = stop,
                const QByteArray &header = "X-Vebo-Job:") {
    return start + " HTTP/1.1\r\n" + header +
           "\r\nCONTENT-LENGTH: " + QByteArray::number(body.size()) + "\r\n\r\n" + body;
}

struct HookServerTest : testing::Test {
    ManualClock clock;
    QTemporaryDir folder;
    QStringList messages;
    bool holds = false;
    QPointer<HookConnection> held;
    // Declared last because it uses the clock and the folder, and its handler the other members.
    // It is also destroyed first, while they still exist.
    HookServer server{clock, "secret", folder.filePath("hooks/s"),
                      [this](const HookEvent &event, HookConnection &hook) {
                          messages += event.message;
                          held = &hook;
                          if (!holds)
                              hook.answer("{}");
                      }};

    // Leaves a folder that others may enter and a plain file where the socket belongs. The server
    // has to cope with both to start.
    void SetUp() override { // as an earlier Vebo has left it
        QDir(folder.path()).mkdir("hooks");
        QFile::setPermissions(folder.filePath("hooks"), QFile::Permissions(0x7755));
        ASSERT_TRUE(QFile(server.socketPath()).open(QFile::WriteOnly));
        ASSERT_TRUE(server.start());
    }

    std::unique_ptr<QLocalSocket> send(const QByteArray &bytes) {
        auto socket = std::make_unique<QLocalSocket>();
        socket->connectToServer(server.socketPath());
        socket->write(bytes);
        return socket;
    }
    /// All that comes until the server closes.
    static QByteArray response(QLocalSocket &socket) {
        // The server closes after its answer, so by then everything it sent can be read at once.
        EXPECT_TRUE(waitUntil([&] { return socket.state() == QLocalSocket::UnconnectedState; }));
        return socket.readAll();
    }
};

TEST_F(HookServerTest, OnlyAnEventWithTheTokenReachesTheHandler) {
    // An empty status means the connection was closed without an answer. A request with a job
    // number gets a 200 but never reaches the handler. Doubled slashes and extra bytes after the
    // body are tolerated, while a lower-case method or an id that isn't text is not.
    const struct {
        QByteArray request, status;
        bool isHandled = false;
    } cases[] = {
        {post(), "200", true},
        {post("POST //vebo//secret/Anything/") + "more", "200", true},
        {post("POST /vebo/secret/Stop", stop, "x-vebo-job: 3"), "200"},
        {post("POST /vebo/wrong/Stop"), "404"},
        {post("POST /vebo/secret/Stop/more"), "404"},
        {post("post /vebo/secret/Stop"), "404"},
        {post("POST /vebo/secret/Stop", "[]"), "404"},
        {post("POST /vebo/secret/Stop", R"({"hook_event_name": "Stop", "session_id": 1})"), "404"},
        {post("POST /vebo/secret/Stop", stop + QByteArray(1'000'000, ' ')), ""},
    };
    for (const auto &[request, status, isHandled] : cases) {
        SCOPED_TRACE(request.left(80).constData());
        messages.clear();
        // "HTTP/1.1 " takes up nine characters, and the three after it are the status.
        EXPECT_EQ(response(*send(request)).mid(9, 3), status);
        EXPECT_EQ(messages, isHandled ? QStringList("Done.") : QStringList());
    }
}

TEST_F(HookServerTest, NobodyElseCanReachIt) {
    // The mask covers the rights of the group and of all others, so none of these may be left.
    EXPECT_FALSE(QFile::permissions(folder.filePath("hooks")) & QFile::Permissions(0x77));
    EXPECT_FALSE(QFile::permissions(server.socketPath()) & QFile::Permissions(0x77));
}

TEST_F(HookServerTest, ARequestInPiecesIsHandledOnceAndMayWaitLong) {
    holds = true;
    const auto socket = send({});
    // Two requests on one connection, of which only the first may be handled.
    const QByteArray request = post() + post();
    for (qsizetype start = 0; start < request.size(); start += 3) {
        socket->write(request.mid(start, 3));
        socket->flush();
        // Lets the server read each piece on its own instead of all of them together.
        QCoreApplication::processEvents();
    }
    ASSERT_TRUE(waitUntil([&] { return !held.isNull(); }));
    // Far longer than the 10 seconds after which an unfinished request is dropped: a complete one
    // may wait for its answer.
    clock.advance(50s);
    held->answer("late");
    EXPECT_EQ(response(*socket), "HTTP/1.1 200 OK\r\nContent-Type: application/json\r\n"
                                 "Content-Length: 4\r\nConnection: close\r\n\r\nlate");
    EXPECT_EQ(messages.size(), 1);
}

TEST_F(HookServerTest, ConnectionsWithoutAnEndBlockOthersOnlyForAWhile) {
    std::vector<std::unique_ptr<QLocalSocket>> endless;
    // Without its last byte a request never completes, so each of these keeps its place.
    while (endless.size() < 16)
        endless.push_back(send(post().chopped(1)));
    // The seventeenth connection is closed without an answer, even though its request is complete.
    EXPECT_EQ(response(*send(post())), "");

    clock.advance(10s);
    EXPECT_EQ(response(*endless.back()), "");
    EXPECT_TRUE(response(*send(post())).endsWith("{}"));
    // Only the request sent after the timeout was handled, none of the unfinished ones.
    EXPECT_EQ(messages.size(), 1);
}

} // namespace
