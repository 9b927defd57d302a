/*
 * Measures what the program itself adds to a turn with online providers, with a local HTTP server
 * in the place of all of them. Home points its HTTP client at that server and sets up every
 * provider of the catalogue as ready, with a key and models. Choosing the chain is timed by the
 * library; the other two spans begin inside the server's handler, on a stopwatch shared by
 * reference, and end at a sentence or at the next request.
 */
#include <benchmark/benchmark.h>
#include <QTemporaryDir>

#include "brains/online/brain_health.h"
#include "brains/online/chain_runner.h"
#include "brains/online/provider_http.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "testing/http_server.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A user of all online providers, each with a long list of models.
struct Home {
    // Members are built in this order and take earlier ones: the settings lie in folder, services
    // takes settings, clock and http, and runner takes services and health. Moving one up would
    // hand over something not yet built.
    QTemporaryDir folder;
    Settings settings{folder.filePath("settings.json")};
    SystemClock clock;
    ProviderHttp http;
    OnlineServices services{settings, clock, http,
                            [](const QString &) { return QString(73, 'k'); }};
    BrainHealth health{services};
    ChainRunner runner{services, health, folder.filePath("token-ledger.json")};

    explicit Home(const HttpServer &server)
        : http(server.url({}).toString()) {
        StringLists models;
        for (const ProviderEntry &entry : ProviderCatalog::all()) {
            for (const LaneModels &lane : entry.lanes)
                models[entry.id].append(lane.fallback);
            // A hundred invented names follow the fallbacks of the lanes: number 25 becomes
            // maker-5/model-25-flash:free.
            for (int i = 0; i < 100; ++i)
                models[entry.id].append(QString("maker-%1/model-%2-flash:free").arg(i % 20).arg(i));
        }
        settings.setFreeModels(models);
        for (const ProviderEntry &entry : ProviderCatalog::all())
            health.setStatus({BrainTarget::Kind::free, entry.id}, {BrainStatus::State::ready});
    }
};

constexpr char head[] = "HTTP/1.1 200 OK\r\nContent-Type: text/event-stream\r\n"
                        "Transfer-Encoding: chunked\r\n\r\n";
// Each chunk states its length in hexadecimal: 3b is 59 bytes, from data to the second line break,
// and the d in the ending is 13. A changed text needs a new length, or the client cuts the stream
// in the wrong place.
constexpr char sentence[] =
    "3b\r\ndata: {\"choices\":[{\"delta\":{\"content\":\"All is well. \"}}]}\n\n"
    "\r\n";
constexpr char end[] = "d\r\ndata: [DONE]\n\r\n0\r\n\r\n";

double seconds(const QElapsedTimer &since) {
    return double(since.nsecsElapsed()) / 1e9;
}

void choosingTheChainForATurn(benchmark::State &state) {
    const HttpServer server([](const QByteArray &, QTcpSocket &) {});
    const Home home(server);
    for (auto _ : state)
        benchmark::DoNotOptimize(home.runner.chain(Lane::think, Privacy::anybody));
}
BENCHMARK(choosingTheChainForATurn)->Unit(benchmark::kMicrosecond);

void firstByteToFirstSentence(benchmark::State &state) {
    QElapsedTimer sinceFirstByte;
    const HttpServer server([&](const QByteArray &, QTcpSocket &connection) {
        // Restarted for each request, before the first byte leaves. The answer holds a single
        // sentence, whose arrival sets the time of the iteration.
        sinceFirstByte.start();
        connection.write(head);
        connection.write(sentence);
        connection.write(end);
    });
    Home home(server);
    for (auto _ : state)
        runTask(home.runner.run({.onSentence = [&](const QString &) {
            state.SetIterationTime(seconds(sinceFirstByte));
        }}));
}
BENCHMARK(firstByteToFirstSentence)->UseManualTime()->Unit(benchmark::kMicrosecond);

/// From a provider's refusal to the request at the next one.
void failingOver(benchmark::State &state) {
    QElapsedTimer sinceRefusal;
    bool isFirst = true;
    const HttpServer server([&](const QByteArray &, QTcpSocket &connection) {
        // The old value is returned and its opposite stored: the first request is refused, the
        // second answered, and the flag is true again for the next turn. This holds as long as a
        // turn makes exactly two requests.
        if (std::exchange(isFirst, !isFirst)) {
            connection.write("HTTP/1.1 500 No\r\nContent-Length: 0\r\n\r\n");
            sinceRefusal.start();
        } else {
            state.SetIterationTime(seconds(sinceRefusal));
            connection.write(QByteArray(head) + sentence + end);
        }
    });
    Home home(server);
    for (auto _ : state)
        runTask(home.runner.run({}));
}
BENCHMARK(failingOver)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace
