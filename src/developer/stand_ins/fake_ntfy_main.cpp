/*
 * Sets up a FakeNtfy server from the command line and leaves the rest to the event loop, which
 * prints what is published and calls keepAlive() from a timer.
 */
#include <cstdio>

#include <QCoreApplication>
#include <QJsonDocument>
#include <QTimer>

#include "testing/fake_ntfy.h"

using namespace vebo;

namespace {

const char usage[] = R"(fake-ntfy PORT [STATUS | silent]
Plays an ntfy server, for a Vebo whose setting "ntfyServer" is http://127.0.0.1:PORT, and prints
what is published. To press a button: curl -d BODY URL, with both as they are printed.
With a STATUS, such as 403 or 429, it refuses everything; with "silent" its streams carry nothing.
)";

} // namespace

int main(int argc, char **argv) {
    QCoreApplication application(argc, argv);
    const QStringList words = application.arguments();
    const int port = words.value(1).toInt();
    // A missing word or one that is no number gives 0 and ends here; the upper bound lets the cast
    // to quint16 keep the value.
    if (port <= 0 || port > 65535)
        return std::fputs(usage, stderr), 2;

    FakeNtfy server{quint16(port)};
    if (!server.isListening())
        return std::fprintf(stderr, "can't listen on port %d\n", port), 1;
    server.isSilent = words.value(2) == "silent";
    // toInt() gives 0 for "silent" and for no word, and the server then keeps the status it has.
    if (const int status = words.value(2).toInt())
        server.status = status;
    server.onPublished = [](const QJsonObject &json) {
        std::puts(QJsonDocument(json).toJson(QJsonDocument::Compact).constData());
        std::fflush(stdout);
    };
    QTimer keepAlive;
    keepAlive.callOnTimeout([&] { server.keepAlive(); });
    keepAlive.start(std::chrono::seconds(45));
    return QCoreApplication::exec();
}
