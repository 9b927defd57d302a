/*
 * Makes the first SIGINT, SIGTERM or SIGHUP quit the application through its event loop: the
 * handler writes to a pipe, and a notifier on the other end calls quit. The application object has
 * to exist beforehand.
 */
#include "platform/linux/quit_signals.h"

#include <csignal>

#include <fcntl.h>
#include <QCoreApplication>
#include <QSocketNotifier>
#include <unistd.h>

namespace vebo {

namespace {
int wakeUp[2];
}

void quitOnSignals() {
    if (pipe2(wakeUp, O_CLOEXEC | O_NONBLOCK) != 0)
        return;
    QCoreApplication *application = QCoreApplication::instance();
    auto *notifier = new QSocketNotifier(wakeUp[0], QSocketNotifier::Read, application);
    QObject::connect(notifier, &QSocketNotifier::activated, application, &QCoreApplication::quit);

    struct sigaction action = {};
    action.sa_handler = [](int signal) {
        // A signal handler may call write, but not quit.
        [[maybe_unused]] const auto written = write(wakeUp[1], "", 1);
        std::signal(signal, SIG_DFL); // a second Ctrl+C ends it at once
    };
    for (const int signal : {SIGINT, SIGTERM, SIGHUP})
        sigaction(signal, &action, nullptr);
}

} // namespace vebo
