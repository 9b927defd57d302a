/*
 * Turns the command line into the settings of a FakeOllama and then runs the event loop. The
 * options are taken out of the words first, so that the manners are what is left.
 */
#include <cstdio>

#include <QCoreApplication>
#include <QJsonArray>
#include <QThread>

#include "testing/fake_ollama.h"

using namespace vebo;

static constexpr quint16 usualPort = 11434;

static const char usage[] =
    R"(fake-ollama [--port PORT] [--models NAME,NAME…] [--after SECONDS] [--break PERCENT] [MANNER…]
Plays the local model server, where Vebo looks for it or on another port. "serve" is taken for no
manner, so that a link called "ollama" to this program does what Vebo starts. With --after
it is slow to start. A download takes ten seconds, unless it breaks.

Each MANNER is for one question, the last one for all that follow. A manner is one of
)";

int main(int argc, char **argv) {
    QCoreApplication application(argc, argv);
    QStringList words = application.arguments().sliced(1);
    // Takes the name and its value out of words: once the name is gone, the value stands at the
    // same index. A name without a value stays, and is refused below if it comes first.
    const auto option = [&](const char *name) {
        const qsizetype index = words.indexOf(name);
        if (index < 0 || index + 1 >= words.size())
            return QString();
        words.removeAt(index);
        return words.takeAt(index);
    };
    const QString port = option("--port");
    const QString models = option("--models");
    const QString delay = option("--after");
    const QString breaksAt = option("--break");
    words.removeAll("serve");
    if (!words.isEmpty() && words.first().startsWith('-'))
        return std::fprintf(stderr, "%s%s\n", usage, FakeOllama::usage), 2;

    // Before the server is made, so that it isn't listening meanwhile; without --after this is 0
    // and no wait.
    QThread::sleep(delay.toUInt());
    FakeOllama server(port.isEmpty() ? usualPort : port.toUShort());
    if (!server.isListening())
        return std::fprintf(stderr, "can't listen on that port\n"), 1;
    if (!models.isEmpty())
        server.models = models.split(',');
    // Ten lines, from 0 to 90. With --break 30 the line with 30 completed is followed by "cut"
    // where the others have "wait 1", and no success is added at the end.
    for (int percent = 0; percent < 100; percent += 10)
        server.pullLines
            << QString(R"({"status": "pulling", "digest": "a", "total": 100, "completed": %1})")
                   .arg(percent)
            << (breaksAt == QString::number(percent) ? "cut" : "wait 1");
    if (breaksAt.isEmpty())
        server.pullLines << R"({"status": "success"})";
    if (!words.isEmpty())
        server.manners = words;
    // Takes the question out, so that the list doesn't grow while the program runs.
    server.onQuestion = [&server] {
        const QJsonObject last = server.questions.takeFirst();
        std::printf("%s\n", qPrintable(last["messages"].toArray().last()["content"].toString()));
        std::fflush(stdout);
    };
    return QCoreApplication::exec();
}
