#include <benchmark/benchmark.h>

#include "system/http/http_client.h"
#include "system/process/process_runner.h"
#include "testing/http_server.h"
#include "testing/run_task.h"
#include "testing/stand_in.h"

using namespace vebo;

namespace {

Task<int> inner(int number) {
    co_return number + 1;
}

Task<> outer() {
    benchmark::DoNotOptimize(co_await inner(1));
}

void startOfATask(benchmark::State &state) {
    for (auto _ : state)
        const TaskSlot slot(outer());
}
BENCHMARK(startOfATask);

void wakingATask(benchmark::State &state) {
    const Channel<int> channel;
    int seen = 0;
    const auto read = [](Channel<int> numbers, int &last) -> Task<> {
        while (const auto number = co_await numbers.next())
            last = *number;
    };
    const TaskSlot slot(read(channel, seen));
    for (int sent = 1; auto _ : state) {
        channel.push(sent);
        if (!waitUntil([&] { return seen == sent; }))
            return state.SkipWithError("the task didn't wake");
        ++sent;
    }
}
BENCHMARK(wakingATask);

void childProcessToItsEnd(benchmark::State &state) {
    for (auto _ : state)
        runTask(ProcessRunner::run(standIn("fake-child"), {"print", "a"}, {}, 10s));
}
BENCHMARK(childProcessToItsEnd)->Unit(benchmark::kMicrosecond);

void firstLineOfAStreamedReply(benchmark::State &state) {
    const HttpServer server([](const QByteArray &, QTcpSocket &connection) {
        connection.write("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n"
                         "9\r\ndata: a\n\n\r\n0\r\n\r\n");
    });
    HttpClient client;
    for (auto _ : state) {
        HttpReply reply = client.send({.url = server.url()});
        benchmark::DoNotOptimize(runTask(reply.readLine()));
    }
}
BENCHMARK(firstLineOfAStreamedReply)->Unit(benchmark::kMicrosecond);

} // namespace
