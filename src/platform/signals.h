#pragma once

#include <functional>

namespace vebo {

/// Runs `call` from the event loop whenever the process gets this signal.
void onSignal(int signal, std::function<void()> call);

/// From now on Ctrl+C in the terminal, and being asked to terminate, quit the application the
/// ordinary way, so that everything it started or changed is put right. A second Ctrl+C ends it at
/// once.
void quitOnSignals();

} // namespace vebo
