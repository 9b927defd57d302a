/*
 * Times the local brain against made-up model servers and the text of its context. One benchmark
 * has the server in this process, to start the clock at the very byte that ends a sentence. The
 * other puts it into a child process, so that its work isn't charged to the brain. The first three
 * helpers write an answer as HTTP chunks that hold one JSON object a line.
 */
#include <benchmark/benchmark.h>
#include <QElapsedTimer>

#include "brains/context_snapshot.h"
#include "brains/local/local_brain.h"
#include "testing/http_server.h"
#include "testing/run_task.h"
#include "testing/stand_in.h"

using namespace vebo;

namespace {

QByteArray chunk(const QByteArray &bytes) {
    // A chunk begins with its length in hexadecimal: 16 bytes are announced as “10”.
    return QByteArray::number(bytes.size(), 16) + "\r\n" + bytes + "\r\n";
}

QByteArray piece(const QByteArray &text) {
    // The text goes into the JSON as it is, so it must hold no quotes, backslashes or line breaks.
    return chunk(R"({"message": {"content": ")" + text + "\"}, \"done\": false}\n");
}

void finish(QTcpSocket &connection) {
    // The chunk of length 0 ends the answer while the connection stays open for the next request.
    connection.write(chunk("{\"done\": true}\n") + "0\r\n\r\n");
}

/// A model server that answers questions in this way.
class Server : public HttpServer {
public:
    explicit Server(std::function<void(QTcpSocket &)> answer)
        : HttpServer([answer](const QByteArray &request, QTcpSocket &connection) {
            // Questions come by POST. Other requests get the list of models, with a single one in
            // it.
            if (request.startsWith("POST")) {
                connection.write("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n");
                answer(connection);
            } else {
                // The length must match the body below to the byte, and has to change with the
                // model's name.
                connection.write("HTTP/1.1 200 OK\r\nContent-Length: 34\r\n\r\n"
                                 R"({"models":[{"name":"qwen3.5:4b"}]})");
            }
        }) {}
};

void fromTheLastByteOfASentenceToItsSpeech(benchmark::State &state) {
    // Declared before the server, whose answers refer to it.
    QElapsedTimer sinceLastByte;
    Server server([&](QTcpSocket &connection) {
        connection.write(piece("All is well. "));
        // Starts once the sentence is handed to the socket. The end of the answer is written after
        // that, within the measured time.
        sinceLastByte.start();
        finish(connection);
    });
    SystemClock clock;
    LocalBrain brain(clock, server.url({}));
    runTask(brain.prepare({}));
    for (auto _ : state)
        runTask(brain.turn("hi", {}, {}, [&](const QString &) {
            // The answer is a single sentence, so one time is set for each turn, in seconds as the
            // benchmark expects.
            state.SetIterationTime(double(sinceLastByte.nsecsElapsed()) / 1e9);
        }));
}
BENCHMARK(fromTheLastByteOfASentenceToItsSpeech)->UseManualTime()->Unit(benchmark::kMicrosecond);

Task<> ask(LocalBrain &brain, QEventLoop &loop) {
    co_await brain.turn("hi", {}, {}, [](const QString &) {});
    loop.quit();
}

/// The server is another process, and all threads of ours count. For tokens that come one by one,
/// most of the time is the system's, for waking us.
void answerOfAThousandTokens(benchmark::State &state, const QString &manner) {
    // The temporary server finds a port and gives it up at the end of this statement, so that the
    // child process can take it.
    const QUrl address = HttpServer({}).url({}); // one that is free
    ChildProcess server;
    if (!server.start({.program = standIn("fake-ollama"),
                       .arguments = {"--port", QString::number(address.port()), manner}}))
        return state.SkipWithError("no fake-ollama");
    SystemClock clock;
    LocalBrain brain(clock, address);
    // The child needs a while until it listens, so preparing is repeated until it succeeds.
    waitUntil([&] {
        runTask(brain.prepare({}));
        return brain.isReady();
    });
    for (auto _ : state) {
        QEventLoop loop; // not runTask(), which also wakes when nothing comes
        const TaskSlot turn(ask(brain, loop));
        // A turn that is over already has called quit() on a loop that wasn't running, which has
        // no effect; exec() would then wait forever.
        if (!turn.isRunning())
            return state.SkipWithError("the model isn't ready");
        loop.exec();
    }
}
// These three have to stay in this order, as the later ones are made from the first when the
// program starts. Ten words a hundred times make the thousand.
const QString tenWords = "one two three four five six seven eight nine ten. ";
const QString atOnce = "quickly " + tenWords.repeated(100);
// Puts “say” before every word and a bar behind it: “say one |say two |” and so on.
const QString oneByOne = ("say " + tenWords.trimmed().replace(' ', " |say ") + " |").repeated(100);
// Counts the processor time of this whole process and not just that of the thread that runs the
// loop.
BENCHMARK_CAPTURE(answerOfAThousandTokens, atOnce, atOnce)
    ->MeasureProcessCPUTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);
BENCHMARK_CAPTURE(answerOfAThousandTokens, oneByOne, oneByOne)
    ->MeasureProcessCPUTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3);

void contextOfABusyUser(benchmark::State &state) {
    ContextSnapshot snapshot{.now = QDateTime::currentDateTime(), .frontmostApp = "Editor"};
    // Makes 50 projects with 20 sessions each, a thousand titles of 80 characters; 20 jobs follow.
    // The snapshot is built once, outside the loop, so that only the rendering is timed.
    for (int i = 0; i < 50; ++i) {
        Project project{.name = QString("project-%1").arg(i), .lastActivity = snapshot.now};
        for (int j = 0; j < 20; ++j)
            project.sessions.append({.id = "0123456789", .title = QString(80, 'x')});
        snapshot.projects.append(project);
    }
    for (int i = 0; i < 20; ++i)
        snapshot.jobs.append({i, AITarget::codex, "project-1", QString(200, 'x'), "running"});
    for (auto _ : state) {
        benchmark::DoNotOptimize(snapshot.renderLive());
        benchmark::DoNotOptimize(snapshot.renderProjects(12));
    }
}
BENCHMARK(contextOfABusyUser)->Unit(benchmark::kMicrosecond);

} // namespace
