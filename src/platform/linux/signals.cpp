/*
 * Runs ordinary functions on the event loop when signals arrive. The handler writes the signal's
 * number into a pipe, and readSignals takes it out and runs the function kept in calls. The
 * application object has to exist before the first onSignal, as the notifier becomes its child.
 */
#include "platform/signals.h"

#include <csignal>
#include <map>

#include <fcntl.h>
#include <QCoreApplication>
#include <QSocketNotifier>
#include <unistd.h>

namespace vebo {

namespace {

int wakeUp[2]; // a handler may do little more than write into a pipe
std::map<int, std::function<void()>> calls;

void readSignals() {
    unsigned char signal = 0;
    // The pipe doesn't block, so the loop ends once it is empty.
    while (read(wakeUp[0], &signal, 1) == 1)
        calls[signal]();
}

void handle(int signal, int flags) {
    struct sigaction action = {};
    action.sa_flags = flags;
    action.sa_handler = [](int received) {
        const auto byte = static_cast<unsigned char>(received);
        [[maybe_unused]] const auto written = write(wakeUp[1], &byte, 1);
    };
    sigaction(signal, &action, nullptr);
}

} // namespace

void onSignal(int signal, std::function<void()> call) {
    static const bool hasPipe = pipe2(wakeUp, O_CLOEXEC | O_NONBLOCK) == 0;
    if (!hasPipe)
        return;
    static auto *const notifier =
        new QSocketNotifier(wakeUp[0], QSocketNotifier::Read, QCoreApplication::instance());
    if (calls.empty())
        QObject::connect(notifier, &QSocketNotifier::activated, notifier, readSignals);
    // Stored before the handler is installed, so that a signal arriving at once finds its
    // function.
    calls[signal] = std::move(call);
    // SA_RESTART lets many interrupted system calls go on instead of failing with EINTR.
    handle(signal, SA_RESTART);
}

void quitOnSignals() {
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) {
        onSignal(signal, [signal] {
            // If quitting takes too long, the same signal again ends the process at once.
            std::signal(signal, SIG_DFL);
            QCoreApplication::quit();
        });
    }
}

} // namespace vebo
