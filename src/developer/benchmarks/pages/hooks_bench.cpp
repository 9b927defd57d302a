/*
 * Plays a terminal program that reports to the assistant over a local socket, and times the two
 * things a user would notice: how long the program is held up, and how soon a card is drawn.
 * Connected joins the assistant, its hook server and a view; post writes one HTTP request to the
 * socket, and the event loop of the main thread serves it. Times are taken from the real clock,
 * while the assistant's clock and the animations are moved by hand.
 */
#include <benchmark/benchmark.h>

#include <future>

#include <QLocalSocket>
#include <QQuickItem>

#include "agents/hooks/hook_server.h"
#include "assistant/tests/assistant_fixture.h"
#include "developer/benchmarks/bench_tools.h"
#include "model/notch/notch.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// The whole assistant with its notch, and a socket for hooks.
struct Connected : AssistantTest {
    // The token and the address in post must agree. Events go straight to the assistant's external
    // sessions, which the base class has built by now.
    HookServer server{clock, "token", VeboFiles::path("hooks/bench.sock"),
                      std::bind_front(&ExternalSessions::handle, &assistant->services().external)};
    HandMovedTime time;
    QQuickView view;
    const bool listens = server.start();

    Connected() { showAtRest(view, model, time); }
    // The test framework leaves this method abstract; an empty one lets the fixture be made as a
    // plain object.
    void TestBody() override {}

    void post(QLocalSocket &hook, const QByteArray &event, const QByteArray &more) const {
        // The last argument is put in as it is, so it must be valid JSON members, such as
        // "message": "fix the tests", without braces.
        const QByteArray body = R"({"session_id": "s", "cwd": "/orto", "hook_event_name": ")" +
                                event + "\", " + more + '}';
        hook.connectToServer(server.socketPath());
        hook.write("POST /vebo/token/" + event + " HTTP/1.1\r\nContent-Length: " +
                   QByteArray::number(body.size()) + "\r\n\r\n" + body);
        // Sends at once, without waiting for an event loop, which the thread in
        // hookEventIsAnswered doesn't have.
        hook.flush();
    }
};

/// How long the terminal waits for an event that needs no answer.
void hookEventIsAnswered(benchmark::State &state) {
    const Connected vebo;
    for (int turn = 0; [[maybe_unused]] auto _ : state) {
        const QByteArray event = ++turn % 2 ? "UserPromptSubmit" : "Stop";
        // The client blocks until it is answered, so it runs on another thread while the main one
        // stays free to serve it. Its socket is made there too, as a Qt socket belongs to the
        // thread that made it. Zero stands for no answer, or one without 200 OK.
        auto waited = std::async(std::launch::async, [&] {
            const auto start = std::chrono::steady_clock::now();
            QLocalSocket hook;
            vebo.post(hook, event, R"("message": "fix the tests")");
            return hook.waitForReadyRead() && hook.readAll().contains("200 OK")
                       ? secondsSince(start)
                       : 0;
        });
        waitUntil([&] { return waited.wait_for(0s) == std::future_status::ready; });
        const double seconds = waited.get();
        if (seconds == 0)
            return state.SkipWithError("no answer");
        state.SetIterationTime(seconds);
    }
}
BENCHMARK(hookEventIsAnswered)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);

/// From a request, with the notch closed, to the first frame with its card.
void hookRequestShowsItsCard(benchmark::State &state) {
    Connected vebo;
    for ([[maybe_unused]] auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        QLocalSocket hook;
        vebo.post(hook, "PermissionRequest",
                  R"("tool_name": "Bash", "tool_input": {"command": "ls"})");
        if (!waitUntil([&] { return vebo.model.notch().showsCard(); }))
            return state.SkipWithError("no card");
        // One frame's worth of animation, then the window is really drawn.
        vebo.time.pass(16ms);
        benchmark::DoNotOptimize(vebo.view.grabWindow());
        state.SetIterationTime(secondsSince(start));

        // Outside the measured time: hanging up takes the card away, and both clocks move on so
        // that the next round starts from a closed notch.
        hook.abort();
        waitUntil([&] { return !vebo.model.notch().showsCard(); });
        vebo.clock.advance(10s);
        vebo.time.pass(2s);
    }
}
BENCHMARK(hookRequestShowsItsCard)->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);

} // namespace
