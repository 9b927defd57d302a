/*
 * Runs a helper as a child process, writes orders to its input as lines and cuts its output into
 * lines for a callback.
 */
#include "system/process/helper_process.h"

namespace vebo {

bool HelperProcess::start() {
    // Half a line left from an earlier run would otherwise stand before the first line of this
    // one.
    received_ = {};
    process_ = std::make_unique<ChildProcess>();
    process_->onOutput = [this](const QByteArray &bytes) { receive(bytes); };
    process_->onExit = [this](int) { onExit_(); };
    if (!process_->startHelper(program_))
        process_.reset();
    return isRunning();
}

void HelperProcess::send(const QByteArray &line) {
    if (process_)
        process_->write(line + '\n');
}

void HelperProcess::receive(const QByteArray &bytes) {
    received_.append(bytes);
    while (const auto line = received_.takeLine())
        onLine_(*line);
}

} // namespace vebo
