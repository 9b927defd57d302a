/*
 * Runs a command and says a line about it when it takes longer than three seconds; from then on
 * until its end it can be told again or stopped.
 */
#include "agents/jobs/slow_hooks.h"

namespace vebo {

Task<std::optional<ProcessResult>> SlowHooks::run(Command command, QString line) {
    const Completion<> stop = stop_ = {};
    const DelayedCall notice = clock_.after(3s, [this, line] {
        line_ = line;
        io_.confirm(line, "hourglass", Announce::yes);
    });
    const ProcessResult result = co_await command(stop);
    line_.clear();
    // Both must hold: a command that succeeds in spite of the stop still gives its result.
    const bool isStopped = result.status != 0 && stop.isComplete();
    co_return isStopped ? std::nullopt : std::optional(result);
}

Completion<> SlowHooks::tell() const {
    if (line_.isEmpty())
        return {};
    io_.speak(line_, SpeechKind::answer);
    return stop_;
}

bool SlowHooks::stop() {
    if (line_.isEmpty())
        return false;
    stop_.complete();
    return true;
}

} // namespace vebo
